// What the information popups of all tournaments are opened with.
//
//   open({.popupType = PopupType::TOURNAMENT_INFO, .arg = TournamentKind::league});
#pragma once

enum class TournamentKind { cup, league, final };
