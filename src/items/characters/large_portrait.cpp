#include "items/characters/large_portrait.h"

#include "core/plain_text.h"
#include "core/resource_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/random.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "widgets/make.h"

using engine::Object;
using engine::Ref;
using Large = GUICharacterLargePrefab;

namespace {

// The names of the faces, by FACE_TYPE, from WORRY on.
constexpr std::array faceNames{"worry", "shock", "smile",     "ignore",  "shame",   "light",
                               "anger", "sad",   "suspicion", "despair", "serious", "bad"};
constexpr std::array lids{"char_eyes/close", "char_eyes/close2"};

Ref<Object> faceOf(const Object& portrait, int32_t number) {
  const int64_t index = int64_t(number) - int32_t(Large::FACE_TYPE::WORRY);
  return index >= 0 && index < std::ssize(faceNames)
             ? portrait.find(std::string("story_face/") + faceNames[index])
             : nullptr;
}

Ref<Object> addPortrait(Object& parent, const ITEM_CHARACTER* row) {
  if (!row) return {};
  const std::string path = IconTexts::GetPrefabNameLargeCharacter(row->itemInfoID);
  const Ref<Object> made = ResourceManager::Has(path) ? widget::addTemplate(parent, path) : nullptr;
  if (!made) return {};
  if (const auto body = made->get<widget::Texture>(); body && body->texture()) return made;
  made->destroyNow();
  return {};
}

}  // namespace

Large::Portrait Large::Create(int32_t id, Object& parent, int depth, bool isLobbyData) {
  for (size_t i = 0; i < parent.childCount(); ++i) {
    parent.child(i).setActive(false);
    parent.child(i).destroy();
  }
  return CreateAdd(id, parent, depth, isLobbyData);
}

Large::Portrait Large::CreateAdd(int32_t id, Object& parent, int depth, bool isLobbyData) {
  Ref<Object> made = addPortrait(parent, tables()._itemCharacterMap.find(id));
  if (!made) made = addPortrait(parent, tables().DefaultItemCharacter());
  if (!made) return {};
  made->setLayer(parent.layer(), true);
  auto& portrait = made->add<Large>();
  portrait._charID = id;
  portrait.Initialize(depth, isLobbyData);
  portrait.StopAnimation();
  return &portrait;
}

void Large::Initialize(int depth, bool isLobbyData) {
  const auto body = object().find("char_body");
  texCharacter_ = (body ? *body : object()).get<widget::Texture>();
  if (depth >= 0) SetDepth(depth);
  const auto variants = object().find("char_new_type");
  if (!variants) return;
  if (const auto parts = util::Find(*variants, "char_parts_ui")) parts->setActive(!isLobbyData);
  if (const auto parts = util::Find(*variants, "char_parts_lobby")) parts->setActive(isLobbyData);
}

void Large::SetDepth(int depth) {
  for (const auto& image : object().allInChildren<widget::Image>(true)) image->setDepth(depth + 1);
  if (texCharacter_) texCharacter_->setDepth(depth);
}

void Large::SetAlpha(float alpha) {
  for (const auto& image : object().allInChildren<widget::Image>(true)) image->setAlpha(alpha);
}

void Large::SetCover(bool on) {
  const float light = on ? 120 / 255.f : 1;
  for (const auto& texture : object().allInChildren<widget::Texture>(true))
    texture->setColor({light, light, light, 1});
}

void Large::PlayAnimation() {
  if (const auto player = object().get<engine::ClipPlayer>()) {
    player->setEnabled(true);
    player->play();
  }
}

void Large::StopAnimation() {
  if (const auto player = object().get<engine::ClipPlayer>()) {
    player->stop();
    player->setEnabled(false);
  }
}

void Large::showPart(std::string_view path, bool on) {
  if (const auto part = object().find(path)) part->setActive(on);
}

void Large::hideFaces() {
  for (const char* name : faceNames) showPart(std::string("story_face/") + name, false);
}

// Hiding a portrait ends its routines, maybe while its eyes are closed. So the blinking starts again here.
void Large::enabled() {
  if (startsAgain_) SetFace(FACE_TYPE::NORMAL);
}

void Large::SetFace(FACE_TYPE type, float duration) {
  stopAll();
  showPart("char_eyes", true);
  for (const char* lid : lids) showPart(lid, false);
  const bool isShown = object().activeInHierarchy();
  startsAgain_ = isShown && (type == FACE_TYPE::NORMAL || duration > 0);
  if (type == FACE_TYPE::NORMAL) {
    hideFaces();
    for (const char* path : lids)
      if (const auto lid = object().find(path); lid && isShown) start(blink(lid));
  } else if (const auto face = faceOf(object(), int32_t(type))) {
    face->setActive(true);
    if (duration > 0 && isShown) start(returnToNormal(duration));
  }
}

void Large::SetBearing(bool isHappy) {
  const std::string picture =
      StringManager::GetTextureNameLargeCharacter(_charID) + (isHappy ? "_happy" : "_sad");
  const auto figure = object().get<widget::Texture>();
  if (!figure || !ResourceManager::Has(picture)) return SetFace(isHappy ? FACE_TYPE::SMILE : FACE_TYPE::SAD);
  stopAll();
  for (size_t i = 0; i < object().childCount(); ++i) object().child(i).setActive(false);
  figure->setPath(picture);
}

engine::Routine Large::returnToNormal(float duration) {
  co_await engine::seconds(duration);
  SetFace(FACE_TYPE::NORMAL);
}

engine::Routine Large::blink(Ref<Object> lid) {
  for (;;) {
    const auto& winks = tables()._charEyesList;
    const int index = engine::random::range(0, int(winks.size()));
    if (!winks.at(index))
      co_return engine::logError("eyeInfo == null // winkType : " + std::to_string(index));
    const CharacterEyesInfo wink = winks[index];
    co_await engine::seconds(*wink.openTime);
    lid->setActive(true);
    co_await engine::seconds(*wink.closeTime);
    lid->setActive(false);
  }
}

void Large::SetFaceStory(int32_t number) {
  if (number == int32_t(FACE_TYPE::NORMAL)) return showPart("story_face", false);
  const auto face = faceOf(object(), number);
  if (face) {
    showPart("story_face", true);
    hideFaces();
    face->setActive(true);
  }
}

void Large::SetFaceStory(std::string_view name) {
  const auto face = object().find("story_face/" + data::lowerCase(name));
  hideFaces();
  showPart("story_face", face.alive());
  if (face) face->setActive(true);
}
