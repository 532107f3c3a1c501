// What the client shows around the game: tips, emoticons, music, decorations, medals, and what stands in for
// items without a picture.
#pragma once

#include "data/tables/table.h"

struct DECORATION_ITEM_DATA;
struct DECORATION_ITEM_TYPES;
struct DECORATION_MONTHLY_FREE;
struct DEFAULT_RESOURCES_INFO;
struct INGAME_HUD_EMOTICON;
struct ITEM_CHARACTER;
struct ITEM_DICE;
struct ITEM_DICE_DUST;
struct ITEM_GOODS;
struct ITEM_SKILLCARD;
struct LOBBY_BGM_DATA;
struct LoadingTipInfo;
struct MEDAL_ITEM_DATA;
struct MEGAPHONE_INFO;
struct MatchingTipInfo;
struct PortraitReverseRow;
struct TitleTipInfo;

class PresentationTables {
 public:
  bool IsCharPortraitRevere(int32_t itemInfoID) const;

  // The items whose pictures replace missing ones. Null when the tables name none.
  const ITEM_CHARACTER* DefaultItemCharacter() const;
  const ITEM_SKILLCARD* DefaultItemSkillCard() const;
  const ITEM_GOODS* DefaultItemGoods() const;
  const ITEM_DICE* DefaultItemDice() const;
  const ITEM_DICE_DUST* DefaultItemDiceDust() const;

  data::TableList<LoadingTipInfo> _loadingTipInfoList;
  data::TableList<MatchingTipInfo> _matchingTipInfoList;
  data::TableList<TitleTipInfo> _titleTipInfoList;
  data::TableMap<PortraitReverseRow> _characterPortraitReverseMap;
  data::TableMap<INGAME_HUD_EMOTICON> InGameEmoticons;
  data::TableMap<LOBBY_BGM_DATA> LobbyBgms;
  data::TableList<MEGAPHONE_INFO> _megaphoneInfoList;
  data::TableMap<DECORATION_ITEM_TYPES> DecorationTypes;  // by type
  data::TableMap<DECORATION_ITEM_DATA> DecorationItems;
  data::TableMap<MEDAL_ITEM_DATA> MedalItems;                        // by itemType
  data::TableGroups<DECORATION_MONTHLY_FREE> DecorationMonthlyFree;  // by decoTypeGroup
  data::TableRecord<DEFAULT_RESOURCES_INFO> defaultResourcesInfo;

 protected:
  PresentationTables();
  ~PresentationTables();
};
