#include "items/owned/item_lists.h"

#include "app/content_records.h"
#include "core/mlog.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/character_titles.h"
#include "items/owned/inventory.h"
#include "net/game/after_login.h"
#include "net/game/ask_once.h"
#include "net/game/dispatch.h"
#include "net/messages/decoration.h"
#include "net/messages/dice.h"
#include "net/messages/owned_items.h"
#include "net/messages/pets.h"
#include "net/messages/skill_cards.h"
#include "net/messages/story.h"
#include "text/format.h"

using namespace NetworkProcess;

namespace {

template <class Request>
struct Listed {
  // The serial number behind which the next page begins. The last item held may have come by another message.
  int64_t last = 0;
  std::set<int64_t> skipped;  // the inventory did not take them, but they count toward the server's total
};

int64_t seqOf(const std::shared_ptr<SkillCard>& card) { return card->seq(); }
int64_t seqOf(const std::shared_ptr<Goods>& goods) { return goods->_seq(); }
template <class Item>
int64_t seqOf(const std::pair<const int64_t, Item>& entry) {
  return entry.first;
}
int64_t seqOf(const auto& record) { return record.seq; }

bool holds(const auto& held, int64_t seq) {
  return std::any_of(held.begin(), held.end(), [&](const auto& item) { return seqOf(item) == seq; });
}

template <class Request>
net::Sent askAndNote(const Request& request) {
  gameState<AwaitedList>().request = Request::ID;
  return net::send(request);
}

template <class Request>
net::Sent askFor() {
  return askAndNote(Request{.lastSeq = gameState<Listed<Request>>().last});
}

// Answers whether the page has led on. It may hold only what is known already, and a server may begin anew at its end.
template <class Request>
bool take(const auto& page, const auto& held, auto add) {
  auto& listed = gameState<Listed<Request>>();
  const int64_t last = listed.last;
  const size_t known = held.size() + listed.skipped.size();
  for (const auto& record : page) {
    if (record.seq <= 0) continue;
    const size_t before = held.size();
    add(record);
    if (held.size() == before && !holds(held, record.seq)) listed.skipped.insert(record.seq);
    listed.last = record.seq;
  }
  return held.size() + listed.skipped.size() > known || listed.last > last;
}

// Answers whether the list is done with; if not, its next page is asked for.
template <class Request>
bool takePage(const char* kind, const auto& page, int32_t total, const auto& held, auto add) {
  const bool hasAdvanced = take<Request>(page, held, add);
  const auto known = static_cast<int64_t>(held.size() + gameState<Listed<Request>>().skipped.size());
  if (known >= total) return true;
  if (hasAdvanced) {
    askFor<Request>();
    return false;
  }
  engine::logError(text::format("the list of {0} makes no progress at {1} of {2}", kind, known, total));
  showListIsIncomplete();
  return true;
}

auto appendingTo(auto& list) {
  return [&list](const auto& record) {
    if (!holds(list, record.seq)) list.push_back(record);
  };
}

// --- counted items anew

struct Recount {
  bool areListed = false;              // by the login
  std::optional<double> changedAt;     // and not counted since; in seconds of real time
  std::set<int64_t> listed, unlisted;  // by serial number
};

// A change that nobody has told is heard as if the server had.
void noteChange(const USER_ITEM_OTHER& item) {
  const OtherItem* held = inventory().GetOtherItem(item.seq);
  if (held ? held->value == item.value && held->limittime == item.limittime : item.value < 1) return;
  auto notice = std::make_unique<P_GC_UPDATE_OTHER_ITEM>();
  notice->otherItemInfo = item;
  net::deliver(std::move(notice));
}

// Pages of an earlier count may still come in between.
void takeRecounted(const P_GC_USER_ITEM_OTHER_LIST& page) {
  Recount& count = gameState<Recount>();
  const size_t before = count.listed.size();
  P_CG_USER_ITEM_OTHER_LIST next;
  for (const USER_ITEM_OTHER& item : page.itemlList) {
    if (item.seq < 1) continue;
    noteChange(item);
    count.listed.insert(next.lastSeq = item.seq);
    count.unlisted.erase(item.seq);
  }
  const bool isReached = std::ssize(count.listed) >= page.maxCount;
  // What was used up meanwhile is listed and no longer counted, so the newest items may still follow.
  const bool mayGoOn =
      page.itemlList.back().seq > 0 && !count.unlisted.empty() && *count.unlisted.rbegin() > next.lastSeq;
  if (count.listed.size() > before && (!isReached || mayGoOn)) {
    net::send(next);
    return;
  }
  if (!isReached) return;
  for (const int64_t usedUp : std::exchange(count.unlisted, {})) noteChange({.seq = usedUp});
}

const net::AfterLogin begun{net::LoginStep::ownedItems, [](const P_GC_LOGIN_USER_INFO&) {
                              gameState<Recount>() = {};
                              askFor<P_CG_USER_ITEM_CHARACTER_LIST>();
                            }};

// Many changes may come in a row, so they are counted once, when all is at rest.
engine::Routine countAtRest() {
  constexpr double rest = 0.5;
  const auto changedAt = [] { return gameState<Recount>().changedAt; };  // a logout drops it
  while (changedAt() && engine::realTime() < *changedAt() + rest) co_await engine::nextFrame();
  if (!changedAt()) co_return;
  Recount& count = gameState<Recount>();
  count.changedAt.reset();
  count.listed.clear();
  count.unlisted.clear();
  for (const auto& [seq, item] : inventory()._otherItemList) count.unlisted.insert(seq);
  net::send(P_CG_USER_ITEM_OTHER_LIST());
}

const net::AfterLogin petsWorn{net::LoginStep::petEquipment,
                               [](const P_GC_LOGIN_USER_INFO&) { Send_CG_PET_EQUIP_INFO(); }};

const net::OnMessage characters{[](const P_GC_USER_ITEM_CHARACTER_LIST& page) {
  using Request = P_CG_USER_ITEM_CHARACTER_LIST;
  MLog::Log("receive Item Character List");
  Inventory& owned = inventory();
  const auto add = [&](const auto& record) { owned.AddCharacter(record, false); };
  if (owned._IsPromotionCharacterBuyState) {
    take<Request>(page.itemlList, owned._characterList, add);
  } else if (takePage<Request>("characters", page.itemlList, page.maxCount, owned._characterList, add)) {
    titles::RefreshCharacterTitle();
    Send_CG_USER_ITEM_HIDDEN_CARD_LIST();
  }
}};

const net::OnMessage hiddenCards{[](const P_GC_USER_ITEM_HIDDEN_CARD_LIST& page) {
  Inventory& owned = inventory();
  if (takePage<P_CG_USER_ITEM_HIDDEN_CARD_LIST>(
          "hidden cards", page.itemlList, page.maxCount, owned._hiddenCardList,
          [&](const USER_HIDDEN_CARD& card) { owned.AddHiddenCard(card); }))
    Send_CG_USER_TITLE_LIST();
}};

const net::OnMessage titles{[](const P_GC_USER_TITLE_LIST& page) {
  Inventory& owned = inventory();
  if (!takePage<P_CG_USER_TITLE_LIST>("titles", page.itemList, page.maxCount, owned._titleList,
                                      [&](const auto& record) { owned.AddTitle(record); }))
    return;
  if (owned._titleList.empty() && !owned._hsCharacterTitle.empty())
    Send_CG_UPDATE_TITLE_INFO({owned._hsCharacterTitle.begin(), owned._hsCharacterTitle.end()});
  Send_CG_USER_ITEM_DICE_LIST();
}};

const net::OnMessage dice{[](const P_GC_USER_ITEM_DICE_LIST& page) {
  if (takePage<P_CG_USER_ITEM_DICE_LIST>("dice", page.itemlList, page.maxCount, inventory()._diceList,
                                         [](const auto& record) { inventory().AddDice(record); }))
    Send_CG_USER_ITEM_GOODS_LIST();
}};

const net::OnMessage goods{[](const P_GC_USER_ITEM_GOODS_LIST& page) {
  if (takePage<P_CG_USER_ITEM_GOODS_LIST>(
          "goods", page.itemlList, page.maxCount, inventory()._lstGoods,
          [](const auto& record) { inventory().AddOrUpdateGoods(record, false); }))
    Send_CG_USER_ITEM_OTHER_LIST();
}};

const net::OnMessage others{[](const P_GC_USER_ITEM_OTHER_LIST& page) {
  MLog::Log("Receive otherItems");
  bool& areListed = gameState<Recount>().areListed;
  if (areListed) return takeRecounted(page);
  areListed = takePage<P_CG_USER_ITEM_OTHER_LIST>(
      "other items", page.itemlList, page.maxCount, inventory()._otherItemList,
      [](const auto& record) { inventory().AddOrUpdateOtherItem(record); });
  if (areListed) Send_CG_USER_ITEM_LANDMARK_LIST();
}};

const net::OnMessage landmarks{[](const P_GC_USER_ITEM_LANDMARK_LIST& page) {
  MLog::Log("Receive landMarkItems");
  if (takePage<P_CG_USER_ITEM_LANDMARK_LIST>(
          "landmarks", page.itemlList, page.maxCount, inventory()._landMarkItemList,
          [](const auto& record) { inventory().AddOrUpdateLandMarkItem(record); }))
    Send_CG_USER_ITEM_SKILLCARD_LIST();
}};

const net::OnMessage skillCards{[](const P_GC_USER_ITEM_SKILLCARD_LIST& page) {
  Inventory& owned = inventory();
  const bool isDone = takePage<P_CG_USER_ITEM_SKILLCARD_LIST>(
      "skill cards", page.itemlList, page.maxCount, owned._skillCardList,
      [&](const auto& record) { owned.AddSkillCard(record); });
  MLog::Log(text::format("Receive SkillCard: {0} : {1}", owned._skillCardList.size(), page.maxCount));
  if (!isDone) return;
  Send_CG_DECO_EQUIP_INFO();
  Send_CG_STORYMODE_LIST();
}};

const net::OnMessage stories{[](const P_GC_STORYMODE_LIST& page) {
  MLog::Log("Receive StoryModeList");
  storymodeInfo()._maxStoryCount = page.maxCount;
  auto& held = storymodeInfo()._lstUserStoryMode;
  if (!takePage<P_CG_STORYMODE_LIST>("stories", page.substoryList, page.maxCount, held, appendingTo(held)))
    return;
  storymodeInfo().SetCompleteStoryModePhase();
  askAndNote(P_CG_SKILLMIX_FEVER_INFO());  // the last list: its reply ends the login
}};

}  // namespace

namespace NetworkProcess {

// Only asked after the login, for a character that was bought. It is the newest, and no second page follows.
net::Sent Send_CG_USER_ITEM_CHARACTER_LIST() {
  const auto& held = inventory()._characterList;
  return net::send(P_CG_USER_ITEM_CHARACTER_LIST{.lastSeq = held.empty() ? 0 : held.back().first});
}
net::Sent Send_CG_USER_ITEM_HIDDEN_CARD_LIST() { return askFor<P_CG_USER_ITEM_HIDDEN_CARD_LIST>(); }
net::Sent Send_CG_USER_TITLE_LIST() { return askFor<P_CG_USER_TITLE_LIST>(); }
net::Sent Send_CG_USER_ITEM_DICE_LIST() { return askFor<P_CG_USER_ITEM_DICE_LIST>(); }
net::Sent Send_CG_USER_ITEM_GOODS_LIST() { return askFor<P_CG_USER_ITEM_GOODS_LIST>(); }
net::Sent Send_CG_USER_ITEM_OTHER_LIST() { return askFor<P_CG_USER_ITEM_OTHER_LIST>(); }
net::Sent Send_CG_USER_ITEM_LANDMARK_LIST() { return askFor<P_CG_USER_ITEM_LANDMARK_LIST>(); }
net::Sent Send_CG_USER_ITEM_SKILLCARD_LIST() { return askFor<P_CG_USER_ITEM_SKILLCARD_LIST>(); }
net::Sent Send_CG_STORYMODE_LIST() { return askFor<P_CG_STORYMODE_LIST>(); }

net::Sent Send_CG_UPDATE_TITLE_INFO(std::vector<int32_t> titleList) {
  return net::send(P_CG_UPDATE_TITLE_INFO{.titleIDList = std::move(titleList)});
}

net::Sent Send_CG_DECO_EQUIP_INFO() { return net::send(P_CG_DECO_EQUIP_INFO()); }
net::Sent Send_CG_PET_EQUIP_INFO() { return net::send(P_CG_PET_EQUIP_INFO()); }
net::Sent Send_CG_REFRESH_DICE_REWARD_LEVEL() { return net::send(P_CG_REFRESH_DICE_REWARD_LEVEL()); }

net::Sent Send_CG_UPDATE_WALLET_INFO() { return net::askOnce(P_CG_UPDATE_WALLET_INFO()); }

void recountOtherItems() {
  Recount& count = gameState<Recount>();
  if (!count.areListed) return;
  if (!std::exchange(count.changedAt, engine::realTime())) engine::startFree(countAtRest(), "countAtRest");
}

bool areOtherItemsCounted() {
  const Recount& count = gameState<Recount>();
  return !count.changedAt && count.unlisted.empty();
}

}  // namespace NetworkProcess
