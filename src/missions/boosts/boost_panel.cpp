// The lobby's boost button: lit while the player has one of the boosts that run, dimmed while they have none.
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/owned/boosts.h"
#include "lobby/lobby_feeds.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/row_setup.h"

namespace {

constexpr std::string_view place = "AnchorTopLeft_Wide/boost_info/btn_boost";

class GUILobbyBoostDataInfo : public engine::Component {
 public:
  void Refresh() {
    const bool runs = std::ranges::any_of(tables()._dicItemBoost, boosts::isRunning);
    const bool isMine = runs && util::IsExistBoostData() > 0;
    if (!isMine) boosts::forgetSeen();
    goOn_->setActive(isMine);
    goOff_->setActive(runs && !isMine);
    goEmpty_->setActive(!runs);
    util::SetActiveNew(object(), runs && util::IsBoostNew());
    items::setTouchable(object(), runs);
    items::onTap(object(), *this, [this] { OnButton_Boost(); });
    restart(watch(boosts::nextChange()), "watch");
  }

  void OnButton_Boost() {
    PopupManager::ShowPopupEx({.popupType = PopupType::BOOST_INFO});
    util::SetActiveNew(object(), util::IsBoostNew());
  }

 private:
  engine::Routine watch(int64_t change) {
    while (now() < change) co_await engine::seconds(1);
    Refresh();
  }

  items::Part goOn_{this, "on"}, goOff_{this, "off"}, goEmpty_{this, "empty"};
};
const TemplateClass<GUILobbyBoostDataInfo> registered{"GUILobbyBoostDataInfo", "LOBBY_BOOST_BUTTON"};

engine::Ref<GUILobbyBoostDataInfo> panelIn(engine::Object& lobby) {
  const auto parent = lobby.find(place);
  if (!parent) return nullptr;
  return items::placed<GUILobbyBoostDataInfo>(*parent, "Prefab/LOBBY_BOOST_BUTTON");
}

const LobbyPanel panel{LobbyPanel::boost, {.refresh = [](engine::Object& lobby) {
                         if (const auto own = panelIn(lobby)) own->Refresh();
                       }}};

const Shortcut toBoosts{UIDefine::DIRECT_MOVE_TYPE::BOOST_POPUP, {.arrive = [] {
                          const auto lobby = DirectMoveManager::currentScreen();
                          if (const auto own = lobby ? panelIn(*lobby) : nullptr) {
                            own->Refresh();
                            own->OnButton_Boost();
                          }
                        }}};

}  // namespace
