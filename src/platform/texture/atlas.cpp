/*
 * Turns the XML description of an atlas into textures that can be looked up by name. `readAtlas`
 * checks the entries and returns their places in pixels. The `TextureAtlas` constructor divides
 * these by the scale of the page's texture and cuts one texture for each name out of the page.
 * Only then does it tell the registry, if there is one, so a damaged description registers
 * nothing.
 */
#include "platform/texture/atlas.h"

#include "platform/core/error.h"
#include "platform/data/xml.h"

namespace platform {

namespace {

constexpr double LARGEST_PAGE = 16384;

// The test is negated so that NaN, which fails both comparisons, throws too. With a negative
// `most`, no value passes.
double within(double value, double most, const std::string& name) {
  if (!(value >= 0 && value <= most)) throw Error("the picture " + name + " does not lie on its page");
  return value;
}

Rectangle scaled(const Rectangle& r, double factor) {
  return {r.x * factor, r.y * factor, r.width * factor, r.height * factor};
}

}  // namespace

std::vector<AtlasRegion> readAtlas(std::string_view description) {
  auto atlas = readXml(description);
  if (!atlas || atlas->name != "atlas") throw Error("this text describes no atlas");
  std::vector<AtlasRegion> regions;
  regions.reserve(atlas->children.size());
  for (const Xml& entry : atlas->children) {
    AtlasRegion region;
    region.name = entry.get("name");
    auto number = [&](std::string_view key, double most) {
      return within(entry.number(key), most, region.name);
    };
    region.region.x = number("x", LARGEST_PAGE);
    region.region.y = number("y", LARGEST_PAGE);
    // The room that x leaves limits the width: with x = 16000, w may be at most 384.
    region.region.width = number("w", LARGEST_PAGE - region.region.x);
    region.region.height = number("h", LARGEST_PAGE - region.region.y);
    if (region.name.empty() || region.region.empty())
      throw Error("an atlas with a picture without a name or a size");
    // The offset cannot exceed what was trimmed. With fw = 100 and w = 80, ox may be 0 to 20 and
    // is stored as 0 to -20. A frame narrower than its picture throws.
    if (entry.attribute("fw") || entry.attribute("fh")) {
      region.frame.width = number("fw", LARGEST_PAGE);
      region.frame.height = number("fh", LARGEST_PAGE);
      // Written as 0 - x, because -x would turn 0 into negative zero, which is printed as "-0".
      region.frame.x = 0 - number("ox", region.frame.width - region.region.width);
      region.frame.y = 0 - number("oy", region.frame.height - region.region.height);
    }
    region.density = entry.number("density", 1);
    if (!(region.density >= 0.01 && region.density <= 100))
      throw Error("an atlas with an impossible density");
    regions.push_back(std::move(region));
  }
  return regions;
}

TextureAtlas::TextureAtlas(std::string name, TextureRegistry* registry, Ref<Texture> texture,
                           std::string_view description)
    : name_(std::move(name)), texture_(std::move(texture)) {
  double unit = 1 / texture_->scale();
  for (const AtlasRegion& entry : readAtlas(description)) {
    Rectangle region = scaled(entry.region, unit);
    within(region.right(), texture_->width() + 0.01, entry.name);
    within(region.bottom(), texture_->height() + 0.01, entry.name);
    // Only the frame is divided by the density: at scale 2 and density 2, a region of 80 becomes
    // 40, but a frame of 100 becomes 25. A repeated name replaces the earlier entry.
    regions_[entry.name] = Texture::fromRegion(
        entry.name, texture_, region, scaled(entry.frame, unit / entry.density), false, entry.density);
  }
  if (!registry) return;
  for (const auto& [regionName, region] : regions_) registry->registerTexture(regionName, region, *this);
}

Ref<Texture> TextureAtlas::getTexture(const std::string& name) const {
  auto found = regions_.find(name);
  return found == regions_.end() ? nullptr : found->second;
}

std::vector<std::string> TextureAtlas::getNames(std::string_view prefix) const {
  std::vector<std::string> names;
  // The map is sorted, so names with the same prefix are neighbours and the loop can stop at the
  // first other name.
  for (auto entry = regions_.lower_bound(prefix); entry != regions_.end() && entry->first.starts_with(prefix);
       ++entry) {
    names.push_back(entry->first);
  }
  return names;
}

void TextureAtlas::dispose() {
  regions_.clear();
  texture_->dispose();
}

}  // namespace platform
