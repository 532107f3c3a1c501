// The tutorials that only this device keeps track of.
#pragma once

// Holds the tutorials' keys as text fixed at compile time. The array's size follows from its
// entries, so a new key needs no count to be changed. Compare keys by their characters: equal text
// elsewhere may have a different address.
constexpr const char* localTutorials[] = {"tutorial_oddranking",
                                          "tutorial_badge",
                                          "tutorial_map_setting",
                                          "tutorial_map_preset",
                                          "tutorial_newbie_guide_mission",
                                          "tutorial_minigame_penalty",
                                          "tutorial_newbie_guide_nickname",
                                          "tutorial_newbie_guide_popup",
                                          "tutorial_comeback_guide_popup",
                                          "tutorial_worldrun",
                                          "tutorial_expedition_start",
                                          "tutorial_lv2_guide"};
