#include "data/records/rows_tip.h"

#include "data/records/row_registry.h"

TABLE_ROWS(LoadingTipInfo, MatchingTipInfo, TitleTipInfo, NationalFlagInfo, UrlInfo, NOTCH_MARGIN,
           MEGAPHONE_INFO)
