// What a theme shows over the board, by the name of its template.
#pragma once

#include "engine/object.h"

class MatchStage;

// The template among the popups: made and shown at the first call, later handed back as it was left.
engine::Ref<engine::Object> overBoard(const MatchStage& stage, const std::string& look);
// Shows the template over the middle of the board, wherever the camera goes.
engine::Ref<engine::Object> addOverBoardCentre(const MatchStage& stage, const std::string& look);

// Tells that somebody else is choosing. The caller keeps the sign, and hides it when the choice is over.
void showWaitingSign(engine::Ref<engine::Object>& sign, const MatchStage& stage, const std::string& text,
                     std::string_view icon = "common/ico_clock");

// Takes this alert off all pieces.
void endAlerts(const MatchStage& stage, std::string_view alert);
// That of who chooses what a hack brings. The server's popup about the choice ends it.
constexpr const char* hackAlert = "INGAME_STATUS_ALERT_DICEFUNK";
