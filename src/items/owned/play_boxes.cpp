#include "items/owned/play_boxes.h"

#include "app/timed_records.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/mailbox.h"
#include "net/game/ask_once.h"
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/play_boxes.h"
#include "rules/alert_marks.h"

void OwnedPlayBoxes::LoadPlayBox(std::span<const USER_ITEM_PLAYBOX> boxes) {
  told_.assign(boxes.begin(), boxes.end());
  std::ranges::stable_sort(told_, {}, &USER_ITEM_PLAYBOX::slot);
  followKinds();
}

void OwnedPlayBoxes::followKinds() {
  _playBoxList.clear();
  if (tables().playBoxInfoList.empty()) return;
  for (const USER_ITEM_PLAYBOX& record : told_) {
    if (record.seq == 0) continue;
    if (std::ranges::count(_playBoxList, record.seq,
                           [](const PlayBox& box) { return box.userItemPlayBox.seq; }))
      MLog::LogError("AddPlayBox failed. already has seq : " + std::to_string(record.seq));
    else if (const auto box = PlayBox::Create(record))
      _playBoxList.push_back(*box);
  }
}

void OwnedPlayBoxes::LoadPlayBoxKey(std::span<const USER_ITEM_PLAYBOX_KEY> keys) {
  for (const USER_ITEM_PLAYBOX_KEY& record : keys)
    if (record.key_type != PLAYBOX_KEY_TYPE::NONE) _playBoxKeyDic[record.key_type] = record;
}

USER_ITEM_PLAYBOX_KEY OwnedPlayBoxes::keys(int32_t keyType) const {
  const auto found = _playBoxKeyDic.find(keyType);
  return found == _playBoxKeyDic.end() ? USER_ITEM_PLAYBOX_KEY() : found->second;
}

bool OwnedPlayBoxes::HasOpenPlayBox() const {
  return std::ranges::any_of(_playBoxList, [this](const PlayBox& box) {
    const bool hasRunOut = &box == eventBox() && !liveEventBox();
    return isFull(box) && IsEnoughKey(box) && !hasRunOut;
  });
}

const PlayBox* OwnedPlayBoxes::eventBox() const {
  for (const PlayBox& box : _playBoxList)
    if (box.userItemPlayBox.box_type == PLAYBOX_TYPE::EVENT) return &box;
  return nullptr;
}

const PlayBox* OwnedPlayBoxes::liveEventBox() const {
  const PlayBox* box = eventBox();
  return box && box->userItemPlayBox.expire_date >= now() ? box : nullptr;
}

std::vector<OwnedPlayBoxes::Slot> OwnedPlayBoxes::slots() const {
  constexpr int32_t eventSlot = Define::MAX_PLAYBOX_COUNT + 1;
  const auto inSlot = [](const std::vector<PlayBox>& boxes, int32_t slot) {
    const auto found =
        std::ranges::find(boxes, slot, [](const PlayBox& box) { return box.userItemPlayBox.slot; });
    return found == boxes.end() ? std::nullopt : std::optional(*found);
  };
  std::vector<Slot> all;
  for (int32_t slot = 1; slot < eventSlot; ++slot) {
    const auto current = inSlot(_playBoxList, slot);
    all.push_back({current ? inSlot(_prePlayBoxList, slot) : std::nullopt, current});
  }
  if (const PlayBox* event = liveEventBox()) all.push_back({inSlot(_prePlayBoxList, eventSlot), *event});
  return all;
}

net::Sent NetworkProcess::Send_CG_PLAYBOX_CHARGE_GAUGE(int64_t playboxSeq) {
  return net::send(P_CG_PLAYBOX_CHARGE_GAUGE{.box_seq = playboxSeq});
}

net::Sent NetworkProcess::Send_CG_PLAYBOX_OPEN(const PlayBox& box) {
  playBoxes().OPEN_BOX_INFO = box.playBoxInfo;
  return net::send(P_CG_PLAYBOX_OPEN{.box_seq = playBoxes().openingSeq = box.userItemPlayBox.seq});
}

net::Sent NetworkProcess::Send_CG_PLAYBOX_KEY_REFRESH() { return net::askOnce(P_CG_PLAYBOX_KEY_REFRESH()); }

namespace {

const MarkSource canBeOpened{Mark::playBox, [] { return playBoxes().HasOpenPlayBox(); }};

// Nobody is told unasked that a key has been recharged.
USER_ITEM_PLAYBOX_KEY rechargedKeys() { return playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL); }
const TimedRecord recharge{{.ask = NetworkProcess::Send_CG_PLAYBOX_KEY_REFRESH,
                            .end =
                                [] {
                                  return rechargedKeys().recharge_base_time +
                                         tables().playBoxConfigDic[PLAYBOX_CONFIG_KEY::KEY_RECHARGE_SEC];
                                },
                            .isWanted =
                                [] {
                                  return rechargedKeys().key_type != PLAYBOX_KEY_TYPE::NONE &&
                                         rechargedKeys().key_count <
                                             tables().playBoxConfigDic[PLAYBOX_CONFIG_KEY::KEY_COUNT_MAX];
                                }}};

const net::OnMessage described{[](const P_GC_PLAYBOX_DATA& message) {
  DataManager::get().LoadPlayBoxInfo(message.configDic, message.itemPlayBoxInfoArray,
                                     message.itemPlayBoxKeyPriceInfoArray);
  playBoxes().followKinds();
  marksChanged()();
}};

const net::OnMessage keysTold{[](const P_GC_PLAYBOX_KEY_USER_DATA& message) {
  playBoxes().LoadPlayBoxKey(message.userItemPlayBoxKeyArray);
  marksChanged()();
}};
// It tells nothing: the keys come in a message of their own.
const net::OnMessage keysCounted{[](const P_GC_PLAYBOX_KEY_REFRESH&) {}};
// Neither does a mail with keys tell how many there are now.
const net::OnMessage keysMailed{
    [](const P_GC_RECEIVE_MAIL_PLAYBOX_KEY&) { NetworkProcess::Send_CG_PLAYBOX_KEY_REFRESH(); }};

const net::OnMessage opened{[](const P_GC_PLAYBOX_OPEN&) {
  if (playBoxLesson == PlayBoxLesson::oneFull) playBoxLesson.set(PlayBoxLesson::hasOpened);
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}};

// No result will come, and the slots must follow the server again.
const net::OnMessage refused{[](const P_GC_ERROR& error) {
  if (error.isLock) playBoxes().OPEN_BOX_INFO.reset();
}};
const net::OnMessage reconnected{[](const P_GC_LOGIN_USER_INFO&) { playBoxes().OPEN_BOX_INFO.reset(); }};

const net::OnMessage told{[](const P_GC_PLAYBOX_USER_DATA& message) {
  playBoxes().SetPrePlayBox();
  playBoxes().LoadPlayBox(message.userItemPlayBoxArray);
  marksChanged()();
}};

}  // namespace
