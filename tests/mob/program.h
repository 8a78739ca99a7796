#pragma once

#include <algorithm>
#include <deque>
#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"
#include "domain/store/products.h"
#include "domain/texts/locale_manager.h"
#include "engine/data/protocol.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/delivery_order.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/network_controller.h"
#include "mob/payments/google_play_payments_engine.h"
#include "mob/payments/payments_controller.h"
#include "mob/payments/products_manager.h"
#include "platform/billing/store_stand_in.h"
#include "platform/files/encrypted_store.h"
#include "support/device.h"
#include "support/model.h"
#include "view/animation/juggler.h"

namespace mob {

/// A product, its id in the store, and the coins that it gives.
struct Sale {
  const char* id;
  const char* storeId;
  int coins;
};
constexpr Sale SALES[] = {{"coins", "store.coins", 500}, {"more", "store.more", 800}};

/// The phone's disk. Its files are kept when the program restarts.
class Disk : public platform::Folders {
 public:
  Disk() { storage = place; }
  static inline std::filesystem::path place;
};

/// The device's storage, with faults that a test can choose: a full disk when the notes on payments are
/// written, and an end of the program at any write.
struct Notes : platform::DeviceStore {
  static inline bool full = false;
  /// simulates a crash of the program after this many more writes; -1 for no crash
  static inline int writes = -1;
  /// With true, the simulated crash comes only when the program wants to write to the device's storage again.
  /// Until then, it can still send requests.
  static inline bool goesOn = false;
  static inline bool ended = false;
  static inline bool sold = false;  ///< whether the player has bought something in the simulated store

  /// With true, a crash also takes what was written later and not answered yet, as a power cut may do.
  static inline bool forgets = false;

  void set(std::string_view key, platform::ByteView value) override {
    write(key, value);
    unanswered_.erase(std::string(key));
  }
  void setLater(std::string_view key, platform::ByteView value,
                const platform::Callback<const std::string&>& answer) override {
    unanswered_.try_emplace(std::string(key), get(key));
    std::string problem;
    try {
      write(key, value);
    } catch (const platform::Error& error) {
      problem = error.message;
    }
    platform::Loop::ME->post({this, [answer, problem] {
                                unanswered_.clear();
                                if (!ended) answer(problem);
                              }});
  }
  /// Takes back what a crash has taken. Call this between two runs of the program.
  static void crash() {
    for (const auto& [key, before] : std::exchange(unanswered_, {})) {
      if (!forgets) continue;
      sold &= key != "purchases" || before;
      auto& store = static_cast<Notes&>(*platform::DeviceStore::ME);
      before ? store.DeviceStore::set(key, *before) : store.file(key).remove();
    }
  }

 private:
  void write(std::string_view key, platform::ByteView value) {
    if (full && key == "payments") throw platform::Error("no space left on the disk");
    ended |= writes == 0;
    if (ended) throw platform::Error("there is no program any more");
    DeviceStore::set(key, value);
    sold |= key == "purchases";
    if (writes > 0 && --writes == 0) ended = !goesOn;
  }

  /// what was written later and not answered yet, as it was before
  static inline std::map<std::string, std::optional<platform::Bytes>> unanswered_;
};

/// Asks the server for a new session.
struct Greeting : RequestDto, ChangesMoney {
  explicit Greeting(Callback<> welcome) : welcome(std::move(welcome)) {}
  void answered() override { welcome(); }
  Callback<> welcome;
};

/// The game's server. It validates purchases and keeps the player's money. Real servers differ in when they
/// count a purchase as delivered: when they have validated it, when its money is booked, or never. `Memory`
/// chooses one of these ways.
class Peer {
 public:
  enum Memory { OF_ITS_YES, OF_THE_MONEY, NONE };

  explicit Peer(Memory memory) : memory(memory) {}

  Ref<Dto> answer(const Ref<Dto>& request) {
    if (std::dynamic_pointer_cast<Greeting>(request)) takenOver = false;
    if (takenOver) {
      auto refusal = std::make_shared<ErrorDto>();
      refusal->message = ErrorDto::NOT_VALIDATED.id();
      return refusal;
    }
    if (auto payment = std::dynamic_pointer_cast<GooglePayment>(request)) return validate(*payment);
    if (auto update = std::dynamic_pointer_cast<StatsUpdate>(request)) book(*update);
    return nullptr;
  }

  Memory memory;
  StatsMoney balance{0, 100};
  int bought = 0;  ///< how many coins the player has received from purchases
  int questions = 0;
  bool refuses = false;
  bool takenOver =
      false;  ///< whether the player has gone on with another device, which ends the session here

 private:
  Ref<Dto> validate(const GooglePayment& payment) {
    ++questions;
    if (refuses) {
      auto no = std::make_shared<PaymentCheckFailed>();
      no->productId = payment.productId;
      return no;
    }
    if (had_.contains(payment.token)) {
      auto had = std::make_shared<PaymentPendingToConsume>();
      had->productId = payment.productId;
      had->transactionId = payment.orderId;
      return had;
    }
    if (memory == OF_ITS_YES) had_.insert(payment.token);
    if (memory == OF_THE_MONEY) {
      auto sale = std::ranges::find(SALES, payment.productId, &Sale::id);
      open_[payment.token] = sale->coins;
    }
    return std::make_shared<GooglePayment>(payment);
  }
  void book(StatsUpdate& update) {
    // the program has sent this update before, so do not book it twice
    if (!updates_.insert(update.remoteCount()).second) return;
    for (const auto& diff : update.statsDiffs) {
      if (!diff->containsMoney()) continue;
      balance.add(diff->money());
      if (diff->money().action != &StatsAction::PURCHASE) continue;
      bought += diff->money().coins;
      auto known = std::ranges::find(open_, diff->money().coins, &std::pair<const std::string, int>::second);
      if (known != open_.end()) had_.insert(open_.extract(known).key());
    }
  }

  std::set<std::string> had_;
  std::map<std::string, int> open_;  // validated purchases whose coins are not booked yet
  std::set<int> updates_;
};

/// A simulated connection between the program and the server. A request arrives at the next call of `step`,
/// and its answer at the call after that. If one of the two gets lost, the request is sent again.
class Wire : public SentRequests {
 public:
  enum Fault { GOOD, LOSES_REQUEST, LOSES_ANSWER, ANSWERS_TWICE, SILENT };

  explicit Wire(Peer& peer) : peer_(peer) {}

  bool send(Ref<Dto> request) override {
    if (Notes::ended) return true;
    if (DeliveryOrder::ME->mayLeave(request, *this)) requests_.push_back(std::move(request));
    return true;
  }
  bool idle() const { return requests_.empty() && answers_.empty(); }

  void step() {
    // A request takes one step to reach the server. So take out the waiting requests first, before the
    // program handles answers and sends new ones.
    auto requests = std::exchange(requests_, {});
    for (auto& [request, reply] : std::exchange(answers_, {})) {
      request->answered();
      MorveskContext::ME->loginDataHandler.dispatch(reply);
      DeliveryOrder::ME->finished(request);
    }
    for (auto& request : requests) carry(request);
  }
  /// Brings the server the requests that were still on their way when the program ended.
  void arrive() {
    for (auto& request : requests_) peer_.answer(request);
  }

  /// the fault that is simulated for the next request; `SILENT` lasts until the test changes it
  Fault fault = GOOD;

 private:
  void carry(const Ref<Dto>& request) {
    if (fault == SILENT) return requests_.push_back(request);
    Fault now = std::exchange(fault, GOOD);
    auto answer = now == LOSES_REQUEST ? nullptr : peer_.answer(request);
    if (now == LOSES_REQUEST || now == LOSES_ANSWER) {
      request->failed();
      return requests_.push_back(request);
    }
    auto reply = std::make_shared<DtoList>();
    for (int i = 0; answer && i < (now == ANSWERS_TWICE ? 2 : 1); ++i) reply->dtos.push_back(answer);
    answers_.emplace_back(request, reply);
  }

  Peer& peer_;
  std::deque<Ref<Dto>> requests_;
  std::deque<std::pair<Ref<Dto>, Ref<DtoList>>> answers_;
};

/// Books purchases as the game's bar does.
class BuyersHud : public TestHud {
 public:
  void processPayment(const Ref<Product>& product, bool success) override {
    if (success) {
      ++booked;
    } else {
      ++failed;
    }
    if (success && !fails) addMoney(&StatsAction::PURCHASE, *product->money);
    if (fails || failsLate) throw MorveskError("the HUD is in trouble");
  }

  int booked = 0;
  int failed = 0;
  bool fails = false;
  bool failsLate = false;  ///< fails after the booking
};

/// Records which popups open, each with the first value of its carry.
class Popups : public TestNavigator {
 public:
  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation>, Value::List carry) override {
    opened += screen.id + (carry.empty() ? "" : ":" + carry[0].toText()) + " ";
  }
  std::string opened;
};
struct NoComponent : DynamicScreenController {
  Ref<DisplayObject> createComp(const Value::List&) override { return nullptr; }
};

class RoomProducts : public ProductsManager {
 protected:
  Ref<Product> createProductInstance(const MobProduct&) override { return std::make_shared<VarloProduct>(); }
};

struct NetworkedServices : TestServices {
  bool network() const override { return NetworkController::ME->network(); }
};

/// One run of the program, from its start until it is killed.
class Session {
 public:
  static constexpr double STEP = 0.05;

  explicit Session(Peer& peer, int player = 7) : wire(std::make_shared<Wire>(peer)), peer_(peer) {
    forgetTheLast();
    Billing::ME.use<StoreStandIn>();
    ProductsManager::ME.use<RoomProducts>();
    log = std::make_unique<RecordedLog>();
    domain::MorveskRemoteClassRegistry::registerAllClasses();
    auto& context = *MorveskContext::ME;
    context.platformServices(&services);
    Utils::setPropsController(&numbers);
    context.hudServices(&hud);
    context.navigator(&navigator);
    services.build.login = wire;
    context.loginDataSource = wire;
    context.loginDataHandler.registerCommand<ErrorDto>();

    auto& screens = *MorveskScreens::ME;
    for (auto* popup :
         {&screens.STORE_UNAVAILABLE, &screens.PURCHASE_UNCHECKED, &screens.PURCHASE_NOT_COMPLETED}) {
      popup->link(std::make_shared<NoComponent>());
    }

    PaymentsController::ME->setEngine(std::make_shared<GooglePlayPaymentsEngine>());
    CoreMobileServices::ME->initiate({NetworkController::ME.get(), &NetworkController::check});
    receivePlayer(player);
    context.WELCOME_SEMAPHORE.release();
    context.licenseKey("key");
    context.PRODUCTS_LOAD.release("MOBWELCOME");
  }
  ~Session() { platform::AnySingleton::resetAll(); }

  void showHud() { MorveskContext::ME->HUD_SEMAPHORE.tryRelease(); }
  void listProducts() {
    MobProducts list;
    for (const auto& sale : SALES) {
      auto product = std::make_shared<MobProduct>();
      product->id = sale.id;
      product->googleStoreId = sale.storeId;
      product->money = std::make_shared<StatsMoney>(0, sale.coins);
      product->usdPrice = 5;
      list.list.push(product);
    }
    ProductsManager::ME->loadProducts(list);
  }
  void open() {
    showHud();
    listProducts();
    steps(20);
  }
  /// Begins a new session, as the button "Reload" does. Perhaps another player has signed in.
  void reload(int player) {
    wire->send(std::make_shared<Greeting>(Callback<>{wire.get(), [this, player] {
                                                       if (player != PlayerInfo::ME->pid())
                                                         MainStats::ME->disown();
                                                       receivePlayer(player);
                                                       PaymentsController::ME->sessionRenewed();
                                                     }}));
  }
  /// Buys a product in the simulated store, which sells it without showing a dialog.
  void buy() {
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    PaymentsController::ME->initiatePayment(*Products::ME->getById("coins"));
  }

  /// Does one of two things in turn: one call delivers the messages between program and server, the next call
  /// runs the program for one frame.
  void step() {
    if (Notes::ended) return;
    if ((wiresTurn_ = !wiresTurn_)) return wire->step();
    static_cast<HeldClock&>(*DeviceClock::ME).pass(STEP);
    Loop::ME->turn();
    Loop::ME->endFrame();
    juggler->advanceTime(STEP);
    if (plays && ++rounds_ % 3 == 2) hud.addMoney(&StatsAction::LOGIN_BONUS, {0, -1});
  }
  void steps(int count) {
    for (; count > 0; --count) step();
  }
  std::string popups() { return std::exchange(navigator.opened, ""); }
  /// Runs until no purchase is open and no message is on its way. False if that takes longer than `seconds`.
  bool settles(double seconds = 60) {
    for (int i = 0; i < 2 * seconds / STEP; ++i) {
      step();
      if (StoreStandIn::ME->owned().empty() && wire->idle()) return true;
    }
    return false;
  }

  Antenna antenna;
  std::unique_ptr<RecordedLog> log;
  NetworkedServices services;
  MorveskPropsController numbers;
  BuyersHud hud;
  bool plays = false;  ///< whether the player keeps spending coins while a purchase runs
  Popups navigator;
  Ref<Wire> wire;

 private:
  void receivePlayer(int player) {
    PlayerInfo::ME->uinfo = std::make_shared<UserInfo>();
    PlayerInfo::ME->uinfo->pid = player;
    auto record = std::make_shared<Stats>(peer_.balance);
    record->hash();
    record->flags();
    MainStats::ME->reset(
        record, {wire.get(), [](MainStats::Batch& batch) {
                   DataSourceDispatcher::ME->sendLogin(std::make_shared<StatsUpdate>(std::move(batch)));
                   MainStats::ME->dispatched();
                 }});
  }
  /// Only the disk remains of the last run.
  static void forgetTheLast() {
    platform::AnySingleton::resetAll();
    platform::DeviceClock::ME.use<HeldClock>();
    platform::Folders::ME.use<Disk>();
    platform::DeviceStore::ME.use<Notes>();
    platform::Speaker::ME.use<platform::SilentSpeaker>();
  }

  Peer& peer_;
  bool wiresTurn_ = false;
  int rounds_ = 0;
};

}  // namespace mob
