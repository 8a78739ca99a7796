/*
 * Turns the catalogue into items, keeps them in one list and ranks them for each place where
 * features are shown. `initiate` fills the list once, and every ranking then asks the rows for new
 * weights. `lastStoredValue` is shared by all four kinds of list, so it tells only about the one
 * made last.
 */
#include "varlo/features/live/feature_items.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "platform/core/random.h"
#include "qorbin/log/tried.h"
#include "varlo/features/live/store_label_controller.h"

namespace varlo {

int FeatureItem::weight(Place place) const {
  auto odds = row_.weights().*place;
  if (odds.size() < 2) return odds.empty() ? 0 : odds.front();
  return odds[static_cast<std::size_t>(Random::ME->below(static_cast<int>(odds.size())))];
}

void FeatureItem::clicked() const {
  if (row_.clicked) row_.clicked();
}

void FeatureItem::trackAnalytics() const {
  if (Analytics::ME->asString("feature_origin").empty()) return;
  Analytics::ME->track(AnalEvent("FEATURE").withStrProp("feature_origin").withStrParam("feature", row_.name));
}

std::string FeatureItem::toString() const {
  return std::string(name()) + "[value=" + std::to_string(lastStoredValue) + "]";
}

void FeatureItemsController::initiate() {
  // A second call would list each feature twice and add another listener.
  if (!list_.empty()) return;
  for (const auto& row : FeatureItem::catalogue()) list_.push_back(make<FeatureItem>(row));
  CredentialsEvents::ME->UPDATE.listen({this, &FeatureItemsController::update});
  // Comes after the items are listed, because the store's button takes its first offer from them
  // at once.
  StoreLabelController::ME->initiate();
}

/// A feature whose importance cannot be computed is left out, so that the player still sees the others.
FeatureItemsController::Items FeatureItemsController::createList(FeatureItem::Place place) {
  Items ranked;
  for (const auto& item : list_) {
    // Cleared first, so that a weight from an earlier list does not remain when the calculation
    // throws.
    item->lastStoredValue = 0;
    tried([&] { item->lastStoredValue = item->weight(place); });
    if (item->lastStoredValue <= 0) continue;
    // Each item goes to a random place among those ranked so far. The stable sort below keeps this
    // order for equal weights.
    ranked.insert(ranked.begin() + Random::ME->below(static_cast<int>(ranked.size()) + 1), item);
  }
  std::ranges::stable_sort(ranked, std::greater(), &FeatureItem::lastStoredValue);
  return ranked;
}

FeatureItemsController::Items FeatureItemsController::createLobbyList(
    const std::function<bool(const FeatureItem&)>& showable) {
  auto ranked = createList(&Weights::lobby);
  // Filtering before the cut lets the next best feature fill the place of a rejected one.
  std::erase_if(ranked, [&](const auto& item) { return !showable(*item); });
  ranked.resize(std::min<std::size_t>(ranked.size(), VarloContext::ME->mobile() ? 4 : 6));
  return ranked;
}

Ref<FeatureItem> FeatureItemsController::getItem(Feature feature) const {
  auto found = std::ranges::find(list_, feature, &FeatureItem::feature);
  return found == list_.end() ? nullptr : *found;
}

std::string FeatureItemsController::toString() const {
  std::string text = "FeatureItemsController[\n";
  for (const auto& item : list_) text += item->toString() + "\n";
  return text + "]";
}

}  // namespace varlo
