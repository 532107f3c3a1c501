#include "match/hud/pet_emoticon_panel.h"

#include "data/records/rows_event.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/emotion.h"
#include "rules/pet_rules.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<PetEmoticonPanel> registered{"PetEmoticonPanel", "pet_emoticon"};

constexpr size_t inTwoRows = 14;

}  // namespace

std::vector<PetEmoji> petEmojis(const USER_EQUIP_INFO& equipment) {
  const PET_DATA* pet =
      ExtensionDefine::IsVaild(equipment.petInfo) ? tables().PetDatas.find(equipment.petInfo.id) : nullptr;
  if (!pet) return {};
  const auto& learnt = equipment.petEquipInfo.emojiList;
  std::vector<PetEmoji> all;
  for (const PET_EMOJI_DATA& row : tables().PetEmojis)
    if (row.type == pet->petType)
      all.push_back({&row, row.id > 0 && std::ranges::find(learnt, row.id) != learnt.end()});
  if (std::ranges::none_of(all, &PetEmoji::isUnlocked)) return {};
  std::ranges::stable_sort(all, {}, [](const PetEmoji& emoji) { return emoji.row->sort; });
  return all;
}

void PetEmoticonPanel::Init(const USER_EQUIP_INFO& equipment) {
  const std::vector<PetEmoji> emojis = petEmojis(equipment);
  object().setActive(!emojis.empty());
  if (emojis.empty()) return;
  button_->clicked.set([this] { toggled(); }, this);
  if (emojis.size() > inTwoRows) {
    twoRows_->object().setActive(false);
    threeRows_->object().setActive(true);
    const auto more = static_cast<float>(threeRows_->height() - twoRows_->height());
    tray_->setPosition(tray_->position() + engine::Vec3(0, more));
  }
  for (size_t i = 0; i < faces_.size(); ++i) {
    widget::Button& face = *faces_[i];
    face.object().setActive(i < emojis.size());
    const auto* picture =
        i < emojis.size() ? tables().InGameEmoticons.find(emojis[i].row->emoticonId) : nullptr;
    if (!picture) continue;
    if (const auto sprite = face.object().inChildren<widget::Sprite>(true)) {
      sprite->setName(picture->image.str());
      sprite->setAlpha(emojis[i].isUnlocked ? 1 : 0.3f);
    }
    face.clicked.set(
        [this, emoji = emojis[i]] {
          chosen(EMOTION_TYPE::ET_PET_IMOTICON_START + emoji.row->id, emoji.isUnlocked);
        },
        this);
  }
  for (size_t i = 0; i < sounds_->childCount(); ++i)
    if (const auto sound = sounds_->child(i).get<widget::Button>())
      sound->clicked.set([this, i] { chosen(static_cast<int32_t>(i), true); }, this);
}
