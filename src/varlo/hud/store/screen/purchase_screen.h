#pragma once

#include <string>

#include "varlo/components/scroll/navigator_menu.h"
#include "varlo/components/scroll/page_slider.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace domain {
class PaymentLimitedPromo;
}

namespace varlo {

class HomePurchase;
class PurchaseOptions;

/// The store's four pages: the deals, and a grid for each kind of pack.
class PurchasePageContainer : public PageSlider {
 public:
  PurchasePageContainer();

  void changePage(int index, bool tween = true);
  /// Fills the pages with the products that are for sale.
  void setItems();
  void enableItems();
  void updateStock(const PaymentLimitedPromo& promo);

 protected:
  void draww() override;

 private:
  void addFooter();
  void onSwipe(int page, PageSlider* slider);

  Ref<HomePurchase> homePage_;
  std::vector<Ref<PurchaseOptions>> grids_;
  Ref<Component> featureBg_;
  Ref<Component> footer_;  ///< the part below the grids
  Ref<Component> btnHelp_;
  int currentIndex_ = -1;
};

/// A tab with a picture. The selected one also shows its name.
class PurchaseMenuButton : public NavigatorMenuButton {
 public:
  PurchaseMenuButton(std::string label, const char* icon, int width, int height)
      : NavigatorMenuButton(std::move(label), width, height), iconName_(icon), size_(width, height) {}

  using NavigatorMenuButton::selected;
  void selected(bool value) override;

 protected:
  void draww() override;

 private:
  const char* iconName_;
  Point size_;
  Ref<MorveskImage> icon_;
};

class PurchaseMenu : public NavigatorMenu {
 public:
  PurchaseMenu(const Ref<PurchasePageContainer>& pages, int width, int height)
      : NavigatorMenu({.w = width / 4, .h = height}), pages_(pages), tabWidth_(width / 4), height_(height) {}

 protected:
  void draww() override;
  void createButtons() override;

  int getCurrentPage() const override { return pages_->getPage(); }
  int getTotalPages() const override { return static_cast<int>(pages_->pages().size()); }
  void navigatorGotoPage(int page) override;
  bool hasScroll() const override { return page().verticalScroll; }
  DisplayObject* getContentToScroll() const override { return &page(); }
  double getHLimit() const override;
  Point getArrowPosition() const override { return {-x(), 600}; }
  Point getScrollPosition() const override { return {4.0 * tabWidth_ - 40, height_ + 20.0}; }
  double getScale() const override;

 private:
  SliderContent& page() const { return *pages_->pages()[static_cast<std::size_t>(getCurrentPage())]; }

  Ref<PurchasePageContainer> pages_;
  int tabWidth_;
  int height_;
};

/// The store: tabs, four pages, and a loading sign until there are products.
class PurchaseScreen : public StorePage {
 public:
  /// The index of a tab by its name, in upper or lower case. Unknown names give the deals.
  static int getIndexByTabName(const std::string& tab);

  void changePage(const std::string& tab, bool tween = true);
  void setItems();
  void enableBuyButtons() { pages_->enableItems(); }
  void updateStock(const PaymentLimitedPromo& promo) { pages_->updateStock(promo); }

  void setFirstPurchaseTimout();
  void destroyFirstPurchaseTimeout() { destroyCall("firstPurchaseTimeout"); }

 protected:
  void draww() override;

 private:
  void loadingOptionsComplete();

  Ref<MorveskImage> spinner_;
  Ref<PurchasePageContainer> pages_;
  Ref<PurchaseMenu> menu_;
};

}  // namespace varlo
