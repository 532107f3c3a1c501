// New characters one after another, after the draw's movie; or the card that a mix has made.
#include "app/scene_flow.h"
#include "collection/characters/character_popups.h"
#include "collection/characters/character_requests.h"
#include "collection/characters/character_rules.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/reveals/reveal_parts.h"
#include "commerce/shared/draw_state.h"
#include "core/effect_sounds.h"
#include "core/probability.h"
#include "core/sound_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/characters/grade_widgets.h"
#include "items/characters/large_portrait.h"
#include "items/mastery_fragments.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "ui/bundle_notice.h"
#include "ui/kit.h"
#include "ui/movies/movie_player.h"
#include "ui/popup_types.h"
#include "widgets/sprite.h"

namespace {

using items::Part;
using Arg = CharacterDrawResultArg;

std::string revealClipOf(const Character& character) {
  constexpr const char* byGrade[] = {
      "blue_level_02",      "blue_level_03",          "purple_level_04",       "gold_level_05",
      "gold_level_05_gold", "gold_level_05_platinum", "gold_level_05_diamond", "gold_level_06",
      "gold_level_06_gold", "gold_level_06_platinum", "gold_level_06_diamond"};
  const int32_t grade = std::clamp<int32_t>(character.grade(), 0, std::size(byGrade) - 1);
  return std::string("gacha_character_") + byGrade[grade] +
         (grade == firstSixStarGrade && character._isPlus() ? "_plus" : "");
}

// One of the fanfares for the character's stars, drawn by their ratios.
const CharacterGachaSoundFirst* drawFanfare(const Character& character) {
  constexpr int32_t sixStars = 9, mostBelow = 5;  // as the table counts
  const int32_t star =
      Character::Is6Star(character.grade()) ? sixStars : std::min(character._star(), mostBelow);
  std::vector<const CharacterGachaSoundFirst*> fanfares;
  std::vector<float> ratios;
  for (const CharacterGachaSoundFirst& row : tables()._characterGachaSoundFirst) {
    if (row.grade != star) continue;
    fanfares.push_back(&row);
    ratios.push_back(static_cast<float>(row.ratio));
  }
  return fanfares.empty() ? nullptr : fanfares[util::Choose(ratios)];
}

class POPUP_common_gacha_result : public PopupWith<Arg> {
 public:
  void OnInitialized() override;
  void destroyed() override;

 private:
  void playMovie();
  void reveal();
  engine::Routine showCharacter(CharacterPtr character);
  engine::Routine playResultSound(CharacterPtr character);
  engine::Routine showMixedCard(std::shared_ptr<SkillCard> card);
  void showCurrent();
  void OnButton_btn_confirm();
  engine::Routine OnButton_btn_sell();
  void CloseAndShowSellPopup();
  void finish();

  Part shown_{this, "art_cam_2"}, light_{this, "light"}, skipArea_{this, "skip_area"};
  Part top_{this, "art_cam_2/AnchorTop"}, star_{this, "art_cam_2/AnchorTop/star"},
      transcended_{this, "art_cam_2/AnchorTop/name_ui/transcend_label"},
      masteryFragments_{this, "art_cam_2/AnchorTop/ITEM_TRANSCEND_MASTERY_FRAGMENTS"};
  Part character_{this, "art_cam_2/Anchor_Bottom/character"},
      portrait_{this, "art_cam_2/Anchor_Bottom/character/main/char_portrait"},
      stone_{this, "art_cam_2/Anchor_Bottom/character/icon_stone"},
      info_{this, "art_cam_2/Anchor_Bottom/info"}, card_{this, "art_cam_2/Anchor/skillcard/scale"};
  Part skip_{this, "art_cam_2/Anchor_Bottom/btn/btn_skip"},
      count_{this, "art_cam_2/Anchor_Bottom/btn/skip_count"};
  Bound<widget::Sprite> stonePicture_{this, "art_cam_2/Anchor_Bottom/character/icon_stone/stone/stone"};
  Bound<widget::Label> name_{this, "art_cam_2/AnchorTop/name_ui/max_label"},
      hint_{this, "art_cam_2/Anchor_Bottom/info/lb_desc"},
      current_{this, "art_cam_2/Anchor_Bottom/btn/skip_count/cur_label"},
      total_{this, "art_cam_2/Anchor_Bottom/btn/skip_count/max_label"};
  reveals::PricedButton sell_{this, "art_cam_2/Anchor_Bottom/btn/btn_sell"};

  size_t curCharacterIndex_ = 0;
  engine::Ref<MovieTextureEx> movie_;  // while it plays
  std::optional<reveals::QuietMusic> quiet_;
  engine::RoutineHandle showing_, sounding_;
};
const Popup<POPUP_common_gacha_result> registered{"POPUP_common_gacha_result"};
using Reveal = POPUP_common_gacha_result;

void Reveal::OnInitialized() {
  POPUP_Base::OnInitialized();
  std::erase_if(arg()._lstCharacter, [](const CharacterPtr& one) { return !one || !one->characterInfo; });
  std::erase(arg()._lstSkillCard, nullptr);
  if (arg()._Type == Arg::SKILL_MIX ? arg()._lstSkillCard.empty() : arg()._lstCharacter.empty())
    return Close();
  transcended_->setActive(arg()._isTranscend || arg()._isEvolve);
  if (const Characters& all = arg()._lstCharacter; all.size() == 1)
    sell_.show(all[0]->_sellType(), all[0]->_sellPrice());
  InitBack(&Reveal::OnButton_btn_confirm, "art_cam_2/Anchor_Bottom/btn/btn_confirm");
  items::onTap(*skip_, *this, [this] { CloseAndShowSellPopup(); });
  items::onTap(*sell_.button, *this, [this] { start(OnButton_btn_sell()); });
  holdBundleNotice();
  playMovie();
}

void Reveal::destroyed() {
  if (movie_) movie_->StopAndClearMovie();
  quiet_.reset();
  POPUP_Base::destroyed();
}

void Reveal::playMovie() {
  if (!arg()._MovieName.empty() && tables().GetUiDefineValue(UIDefine::SKIP_GACHA_MOVIE) != 1)
    movie_ = MobileMovieManager::Instance().MovieTexture();
  if (!movie_) return reveal();
  items::hide(shown_, light_);
  quiet_.emplace();
  const engine::Ref<Reveal> self = this;
  movie_->LoadMovieList(
      {{.movieName = arg()._MovieName}},
      [self] {
        if (self && self->movie_) self->reveal();
      },
      [] { SoundManager::StopEffect(); });
  movie_->_isModal = true;
  movie_->PlayMovieList();
}

void Reveal::reveal() {
  movie_ = {};
  shown_->setActive(true);
  light_->setActive(true);
  const bool isSeveral = arg()._Type == Arg::CHARACTER_SEVERAL;
  skip_->setActive(isSeveral);
  count_->setActive(isSeveral);
  sell_.button->setActive(false);
  total_->setText("/ " + std::to_string(arg()._lstCharacter.size()));
  if (arg()._Type != Arg::SKILL_MIX) return showCurrent();
  showing_ = start(showMixedCard(arg()._lstSkillCard.front()));
}

void Reveal::showCurrent() {
  showing_.end();
  sounding_.end();
  object().getOrAdd<engine::ClipPlayer>().stop();
  SoundManager::StopEffect();
  const CharacterPtr character = arg()._lstCharacter[curCharacterIndex_];
  showing_ = start(showCharacter(character));
  sounding_ = start(playResultSound(character));
}

engine::Routine Reveal::showCharacter(CharacterPtr character) {
  const ITEM_CHARACTER& row = *character->characterInfo;
  name_->setText(text::of(row.nameIndex.view()));
  ITEM_Star::at(*star_).Initialize(*character);
  current_->setText(std::to_string(curCharacterIndex_ + 1));
  const bool isStone = row.equip_flag == EquipFlag::material;
  info_->setActive(isStone || row.equip_flag == EquipFlag::none);
  if (info_->active()) hint_->setText(text::of(row.itemGetPlaceInfoDesc.view()));
  stone_->setActive(isStone);
  if (stone_->active()) stonePicture_->set(row.evolutionFlagName.view());
  const auto portrait = GUICharacterLargePrefab::Create(row.itemInfoID, *portrait_, -1);
  masteryFragments_->setActive(false);

  const std::string clip = revealClipOf(*character);
  object().getOrAdd<engine::ClipPlayer>().sample(clip, 0);  // the fanfare waits for the name to appear
  co_await playSkippable(object(), clip, skipArea_);
  if (portrait) portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::SMILE, 2);
  masteryFragments_->setActive(ITEM_TRANSCEND_MASTERY_FRAGMENTS::at(*masteryFragments_)
                                   .UpdateCharacterMasteryReward(character->grade(), row.itemInfoID));
}

// A fanfare by the grade, then the character's own voice in the fanfare's tone.
engine::Routine Reveal::playResultSound(CharacterPtr character) {
  constexpr float bothLast = 2;  // seconds
  co_await engine::until([this] { return top_->scale().x > 0; });
  if (const CharacterGachaSoundFirst* first = drawFanfare(*character)) {
    SoundManager::PlayEffect(first->soundName.view());
    const auto* second = data::firstWhere(tables()._characterGachaSoundSecond, [&](const auto& row) {
      return row.characterInfoId == character->iteminfo_char_ID();
    });
    const size_t tone = std::ranges::find(first->tone, 1) - first->tone.begin();
    if (!second) engine::logError("secondSound == null");
    if (second && tone < first->tone.size()) {
      SoundManager::Play({.soundName = soundPath(second->toneSoundName[tone].view()), .isNext = true});
    }
    co_await engine::seconds(bothLast);
  }
  quiet_.reset();
}

engine::Routine Reveal::showMixedCard(std::shared_ptr<SkillCard> card) {
  items::hide(character_, info_);
  name_->setText(text::of("reveal_mixed"));
  quiet_.reset();
  reveals::showFace(*card_, card);
  const int32_t level = card->skillCardInfo()->level;
  std::string colour = "blue";
  if (level == 4) colour = "purple";
  if (level == 5) colour = "gold";
  if (level > 5) colour = "6sung";
  co_await playSkippable(object(), "gacha_skillcard_compose_" + colour, skipArea_);
}

void Reveal::OnButton_btn_confirm() {
  if (movie_) return movie_->ForceStop();  // the back key comes here, too, and skips the movie
  if (arg()._Type == Arg::CHARACTER_SEVERAL) {
    if (curCharacterIndex_ + 1 >= arg()._lstCharacter.size()) return CloseAndShowSellPopup();
    ++curCharacterIndex_;
    return showCurrent();
  }
  if (arg()._Type != Arg::SKILL_MIX)
    offerAfterDraw(SceneFlow::SCENE::SCENE_CHARACTER,
                   [drawn = arg()._lstCharacter.back()->userItemCharacter](bool isMail) {
                     smartPopupStore().OnGetCharacter(drawn, isMail);
                   });
  else
    smartPopupStore().OnMixSkillCard(arg()._lstSkillCard.back()->UserItemSkill());
  finish();
}

engine::Routine Reveal::OnButton_btn_sell() {
  if (arg()._lstCharacter.size() != 1) co_return;
  const CharacterPtr character = arg()._lstCharacter.front();
  if (!util::CanReceiveItem(character->_sellType(), character->_sellPrice())) co_return;
  if (characters::isValuable(*character) && !co_await confirm({.popupType = PopupType::OKCANCEL,
                                                               .message = text::of("s_char_buy_question"),
                                                               .alwaysOnTop = true}))
    co_return;
  sales().characters = {};
  NetworkProcess::Send_CG_RESELL_CHARACTER({character->seq()});
  releaseBundleNotice();
  Close();
}

void Reveal::CloseAndShowSellPopup() {
  reveals::showBonusToasts(GACHA_MALL_INDEX_CHARACTER, arg().productID);
  releaseBundleNotice();
  PopupManager::CloseAndShowPopupEx(
      &object(), {.popupType = PopupType::CHARACTER_SELL_POPUP, .arg = arg()._lstCharacter});
}

void Reveal::finish() {
  reveals::showBonusToasts(GACHA_MALL_INDEX_CHARACTER, arg().productID);
  if (!arg()._lstCharacter.empty())
    if (const int32_t fragments = characters::masteryFragmentsOf(*arg()._lstCharacter.front()); fragments > 0)
      PopupManager::ShowToastQueue("", text::of("mastery_character_alert_result", fragments), 1);
  Close();
  releaseBundleNotice();
}

}  // namespace
