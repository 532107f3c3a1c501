// The tutorial offers a stronger character for watching an advert.
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "items/owned/inventory.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/character_swaps.h"
#include "match/popups/match_popup.h"
#include "match/quests/match_quests.h"
#include "session/ads_manager.h"
#include "text/character_portrait.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

namespace {

constexpr int32_t plainCharacter = UIDefine::TutorialMeCharacterID,
                  lentCharacter = UIDefine::TutorialMeCharacterIDAd;

class popup_select_ad_char : public popup_base {
 public:
  void Init(ingame_popup_manager& popups) override {
    constexpr int beforeTheTutor = 60;
    popup_base::Init(popups);
    takesBackKey_ = false;
    for (const auto& part : object().allInChildren<widget::Panel>(true))
      part->setDepth(part->depth() + beforeTheTutor);
    items::onTap(*object().find("btn_ok"), *this, [this] { askAgain(true); });
    items::onTap(*object().find("btn_ad_upgrade"), *this, [this] { SelectAd(); });
    items::onTap(*object().find("CONFIRM_POPUP/btn_cancel"), *this, [this] { askAgain(false); });
    items::onTap(*object().find("CONFIRM_POPUP/btn_ok"), *this, [this] { Cancel(); });
  }

 private:
  void askAgain(bool on) const { showPart(object(), "CONFIRM_POPUP", on); }

  void OnShow() override {
    askAgain(false);
    showCharacter("char_01/char_01", plainCharacter);
    showCharacter("char_02/char_51", lentCharacter);
  }

  void showCharacter(std::string_view path, int32_t id) const {
    const auto& characters = tables()._itemCharacterMap;
    const auto* row = characters.find(id) ? characters.find(id) : characters.find(plainCharacter);
    if (row) object().find(path)->get<widget::Texture>()->setPath(largePortraitOf(*row));
  }

  void SelectAd() {
    constexpr int32_t kind = ADVERTISING_TYPE::AD_TUTORIAL_CHAR;
    askAgain(false);
    if (!AdsManager::canWatch(kind)) return Cancel();
    AdsManager::AdsPacket job = AdsManager::claim(kind, [this](const auto& reply) { lend(reply); });
    job.onError = [this] {
      AdsManager::ShowToast();
      Cancel();
    };
    AdsManager::ShowAds(*this, std::move(job));
  }

  void lend(const P_GC_USE_ADVERTISING& reply) {
    inventory().RemoveCharacter(reply.deleteCharacterSeq);
    inventory().AddCharacter(reply.userItemInfo, true);
    inventory().EquipCharacter(reply.userItemInfo.seq);
    main().notes<StoryQuests>()._isChangeTutorialCharAd = true;
    if (const auto stage = main().object().get<MatchStage>())
      stage->start(ChangeCharacter(*stage, lentCharacter));
    Cancel();
  }

  void OnClosed(bool) override { main().server().noteClick(MatchServer::Click::advert); }
};
const MatchPopup<popup_select_ad_char> registered{"popup_select_ad_char", "INGAME_TUTORIAL_AD"};

}  // namespace
