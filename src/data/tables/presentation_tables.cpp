#include "data/tables/presentation_tables.h"

#include "core/lobby_music.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"

using data::by;

namespace {

// An index without a row gives no path. Otherwise the path is returned as a string of its own,
// independent of the row.
const engine::Fill lobbyMusic{lobbyMusicPath, [](int32_t index) -> std::optional<std::string> {
                                const LOBBY_BGM_DATA* row = tables().LobbyBgms.find(index);
                                return row ? std::optional(std::string(row->resourcePath)) : std::nullopt;
                              }};

}  // namespace

PresentationTables::PresentationTables()
    : _characterPortraitReverseMap(by<&PortraitReverseRow::itemInfoID>),
      InGameEmoticons(by<&INGAME_HUD_EMOTICON::id>),
      LobbyBgms(by<&LOBBY_BGM_DATA::index>),
      DecorationTypes(by<&DECORATION_ITEM_TYPES::type>),
      DecorationItems(by<&DECORATION_ITEM_DATA::id>),
      MedalItems(by<&MEDAL_ITEM_DATA::itemType>),
      DecorationMonthlyFree(by<&DECORATION_MONTHLY_FREE::decoTypeGroup>) {}

PresentationTables::~PresentationTables() = default;

// An item without a row counts as not reversed, and so does one with a value other than 1.
bool PresentationTables::IsCharPortraitRevere(int32_t itemInfoID) const {
  const PortraitReverseRow* row = _characterPortraitReverseMap.find(itemInfoID);
  return row && row->reverseValue == 1;
}

const ITEM_CHARACTER* PresentationTables::DefaultItemCharacter() const {
  return tables().GetItemInfo<ITEM_CHARACTER>(defaultResourcesInfo->characterID);
}

const ITEM_SKILLCARD* PresentationTables::DefaultItemSkillCard() const {
  return tables().GetItemInfo<ITEM_SKILLCARD>(defaultResourcesInfo->skillCardID);
}

const ITEM_GOODS* PresentationTables::DefaultItemGoods() const {
  return tables().GetItemInfo<ITEM_GOODS>(defaultResourcesInfo->goodsID);
}

const ITEM_DICE* PresentationTables::DefaultItemDice() const {
  return tables().GetItemInfo<ITEM_DICE>(defaultResourcesInfo->diceID);
}

// Searches by diceID like DefaultItemDice, so a change of that field moves both defaults.
const ITEM_DICE_DUST* PresentationTables::DefaultItemDiceDust() const {
  return tables().GetItemInfo<ITEM_DICE_DUST>(defaultResourcesInfo->diceID);
}
