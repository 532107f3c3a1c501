#include "guild/headquarters/agit_player.h"

#include "core/mlog.h"
#include "data/records/rows_character.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/random.h"
#include "match/team_colors.h"
#include "rules/worn_decorations.h"
#include "text/boss_picture.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "ui/item_models.h"
#include "ui/template_class.h"
#include "widgets/texture.h"

namespace {

const TemplateClass<AgitPlayer> registered{"AgitPlayer", "AGIT_PLAYER"};

constexpr const char* commonModel = "Prefab/Agit/COMMON_AGIT";

// The member's own character, or the one whose skin it wears.
const ITEM_CHARACTER* shownCharacter(const GuildUserInfo& member) {
  const auto* skin = tables().GetItemInfo<ITEM_CHARACTER>(characterOfSkin(member.charSkinID));
  return skin ? skin : tables().GetItemInfo<ITEM_CHARACTER>(member.iteminfo_char_ID);
}

}  // namespace

AgitPlayer& AgitPlayer::Create(engine::Object& parent) {
  const auto made = engine::assets::instantiate("Prefab/Agit/AGIT_PLAYER", &parent);
  engine::Object& object = made ? *made : engine::Object::create("AGIT_PLAYER", &parent);
  object.setPosition(outOfSight);
  return object.getOrAdd<AgitPlayer>();
}

void AgitPlayer::Initialize(const GuildUserInfo& info) {
  _guildUserInfo = info;
  _state = STATE::DUMMY;
  aniCharacter_ = pivotDummyPrivate_->inChildren<engine::ClipPlayer>(true);
}

void AgitPlayer::Initialize(const GUILD_RAID_BOSS_INFO& info, bool isPreboss) {
  _raidBossInfo = &info;
  _isPreboss = isPreboss;
  if (isPreboss) object().setScale({0.7f, 0.7f, 1});  // there is no room for two large ones
  _state = STATE::RAID;
  aniCharacter_ = pivotDummyPrivate_->inChildren<engine::ClipPlayer>(true);
}

void AgitPlayer::LoadModel() {
  if (_raidBossInfo) return loadBoss();
  if (!_guildUserInfo) return MLog::LogError("AgitPlayer:LoadPrefab Error. _guildUserInfo is null");
  if (!tables().GetItemInfo<ITEM_CHARACTER>(_guildUserInfo->iteminfo_char_ID))
    return MLog::LogError(text::format("AgitPlayer:LoadPrefab Error. invalid charID:{0}/{1}",
                                       _guildUserInfo->account_seq, _guildUserInfo->iteminfo_char_ID));
  const ITEM_CHARACTER& character = *shownCharacter(*_guildUserInfo);
  const bool isSolid = util::isSolid(character);
  idle_ = std::string(isSolid ? "" : util::flatClips) + "idle";
  show(util::characterModelPath(character, isSolid) + "_AGIT");
  if (!goCharacter_) return;
  ApplyTeamColorForUI(*goCharacter_, engine::random::range(0, 4));
  if (engine::random::range(0, 2) == 1) Flip();
}

void AgitPlayer::loadBoss() {
  idle_ = _isPreboss ? "lose_agit" : "idle";
  const std::string path = _raidBossInfo->bossPrefabPath.str() + "_AGIT";
  const bool isDrawn = !_raidBossInfo->bossPrefabPath.empty() && engine::assets::hasTemplate(path);
  show(isDrawn ? path : "Prefab/Agit/RAID_BOSS_AGIT");
  if (isDrawn || !goCharacter_) return;
  if (const auto picture = goCharacter_->inChildren<widget::Texture>(true))
    picture->setPath(bossPicture(*_raidBossInfo));
}

void AgitPlayer::show(const std::string& path) {
  pivotDummyPrivate_->setActive(false);
  pivotCharacter_->setActive(true);
  if (goCharacter_) goCharacter_->destroyNow();
  goCharacter_ =
      engine::assets::instantiate(engine::assets::hasTemplate(path) ? path : commonModel, &*pivotCharacter_);
  _state = STATE::LOADED;
  if (!goCharacter_) return;
  aniCharacter_ = goCharacter_->inChildren<engine::ClipPlayer>(true);
  if (const auto clip = aniCharacter_ ? aniCharacter_->state(idle_) : nullptr) {
    clip->wrap = engine::Wrap::loop;
    aniCharacter_->play(idle_);
  }
  putBefore(y_);
}

void AgitPlayer::putBefore(float y) {
  constexpr int partsOfFigure = 8, height = 2000;
  y_ = y;
  int depth = (height - static_cast<int>(y)) * partsOfFigure;
  for (const auto& part : object().allInChildren<widget::Widget>(true)) part->setDepth(depth++);
}

engine::Routine AgitPlayer::Co_PlayAni(std::string ani) {
  if (!aniCharacter_) co_return;
  aniCharacter_->stop();
  co_await util::WaitAnimation(aniCharacter_, ani);
  if (_state == STATE::LOADED && aniCharacter_) aniCharacter_->play(idle_);
}

void AgitPlayer::Flip() {
  engine::Object& figure = goCharacter_ ? *goCharacter_ : *pivotDummyPrivate_;
  const engine::Vec3 scale = figure.scale();
  figure.setScale({-scale.x, scale.y, scale.z});
}

void AgitPlayer::PlayChatAni() { restart(Co_PlayChatAni(), "Co_PlayChatAni"); }

engine::Routine AgitPlayer::Co_PlayChatAni() {
  Flip();
  if (const auto player = object().get<engine::ClipPlayer>()) {
    player->replay();
    co_await engine::until([player] { return !player || !player->playing(); });
  }
  pivotCharacter_->setScale({1, 1, 1});
}
