// The pages that explain the season's board, its landmark shop and the list of landmarks.
#include "ui/guide_popup.h"
#include "ui/template_class.h"

namespace {

struct POPUP_maptuning_guide : POPUP_GuideBase {};
struct POPUP_maptuning_gacha_guide : POPUP_GuideBase {};
struct POPUP_maptuning_landmark_inventory_guide : POPUP_GuideBase {};
const Popup<POPUP_maptuning_guide> guide{"POPUP_maptuning_guide"};
const Popup<POPUP_maptuning_gacha_guide> gachaGuide{"POPUP_maptuning_gacha_guide"};
const Popup<POPUP_maptuning_landmark_inventory_guide> landmarkGuide{
    "POPUP_maptuning_landmark_inventory_guide"};

}  // namespace
