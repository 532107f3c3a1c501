#include "data/records/rows_gacha.h"

#include "data/records/row_registry.h"

TABLE_ROWS(ChracterGachaInfo, CharacterGachaSoundFirst, CharacterGachaSoundSecond, SkillGachaSoundFirst,
           SkillGachaSoundSecond, TICKET_DETAIL_INFO, GACHA_DETAIL_INFO, TICKET_DETAIL_CHAR_INFO,
           GACHA_DETAIL_CHAR_INFO, TICKET_DETAIL_SKILLGACHA_INFO, SELECT_GACHA_INFO, SELECT_GACHA_RESET_INFO,
           GACHA_TICKET_INFO, GACHA_MILEAGE_INFO, GPGACHA_INFO, GACHA_TICKET_IMPROVEMENT_INFO, BOX_GACHA_PROB,
           PLAYBOX_REWARD)
