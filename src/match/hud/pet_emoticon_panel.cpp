#include "match/hud/pet_emoticon_panel.h"

#include "data/records/rows_event.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<PetEmoticonPanel> registered{"PetEmoticonPanel", "pet_emoticon"};

constexpr int32_t firstFaceId = 1000;  // below it: the pet's sounds
constexpr size_t inTwoRows = 14;

}  // namespace

std::vector<PetEmoji> petEmojis(const USER_EQUIP_INFO& equipment) {
  const DataManager& tables = DataManager::get();
  const PET_DATA* pet = equipment.petInfo.seq > 0 ? tables.PetDatas.find(equipment.petInfo.id) : nullptr;
  if (!pet) return {};
  const auto& learnt = equipment.petEquipInfo.emojiList;
  std::vector<PetEmoji> all;
  for (const PET_EMOJI_DATA& row : tables.PetEmojis)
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
  _button->clicked.set([this] { ToggleShowEmoticonSelect_Pet(); }, this);
  if (emojis.size() > inTwoRows) {
    _twoRows->object().setActive(false);
    _threeRows->object().setActive(true);
    const auto more = static_cast<float>(_threeRows->height() - _twoRows->height());
    _tray->setPosition(_tray->position() + engine::Vec3(0, more));
  }
  for (size_t i = 0; i < _faces.size(); ++i) {
    widget::Button& face = *_faces[i];
    face.object().setActive(i < emojis.size());
    const auto* picture =
        i < emojis.size() ? DataManager::get().InGameEmoticons.find(emojis[i].row->emoticonId) : nullptr;
    if (!picture) continue;
    if (const auto sprite = face.object().inChildren<widget::Sprite>(true))
      sprite->setName(picture->image.str());
    face.setUsable(emojis[i].isUnlocked);
    face.clicked.set([this, id = emojis[i].row->id] { SendPetEmoticon(firstFaceId + id); }, this);
  }
  for (size_t i = 0; i < _sounds->childCount(); ++i)
    if (const auto sound = _sounds->child(i).get<widget::Button>())
      sound->clicked.set([this, i] { SendPetEmoticon(static_cast<int32_t>(i)); }, this);
}

void PetEmoticonPanel::SendPetEmoticon(int32_t /*emojiId*/) {
  _tray->setActive(false);
  engine::notBuilt("ingame_main.SendPetEmoticon");
}
