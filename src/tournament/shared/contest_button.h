// The lobby's button of a contest. It has a face for each state, of which one is shown, with the time left.
//
//   struct GUIFinalTournamentLobbyButton : ContestButton {
//     GUIFinalTournamentLobbyButton() : ContestButton("{Button_Preset,Button_Ready}") {}
//     int64_t end() const override { return tournamentLobby().finalTournamentTime; }
//   };
#pragma once

#include "items/icons/item_parts.h"
#include "lobby/lobby_feeds.h"
#include "ui/bound.h"
#include "widgets/label.h"

class ContestButton : public engine::Component {
 public:
  void ActiveAnimation();
  void enabled() override;

 protected:
  explicit ContestButton(const std::string& faces);
  void showFace(int32_t face);  // counted from 0; any other number shows none

  // Of a tournament that players apply for: the faces of a Define::TOURNAMENT_LOBBY_STATE, in their order.
  static constexpr const char* stateFaces =
      "Button_Receipt,Button_Ready,Button_Matching,Button_Movie,Button_VS,Button_Result";
  static constexpr int32_t presetFace = 6;  // after those: who has applied can change the loadouts
  static int32_t faceOf(int32_t state);     // -1: none
  virtual int64_t end() const = 0;
  virtual void look() {}  // each half second: the state may have changed

  Bound<engine::Object> goRoot_{this, "Root"};

 private:
  engine::Routine countDown();
  void showTime();

  BoundList<engine::Object> goButtonlst_;
  BoundList<widget::Label> times_;
  int32_t face_ = -1;
};

// The button at its place in the lobby, which some lobbies lack.
template <class Button>
Button* contestButtonAt(engine::Object& lobby, std::string_view place, std::string_view prefab) {
  const auto found = lobby.find(place);
  return found ? &items::placed<Button>(*found, prefab) : nullptr;
}

// What the lobby does with such a button. `buttonOf` finds it, or none in a lobby without its place.
template <auto buttonOf, void (*refreshButton)(engine::Object&)>
constexpr LobbyPanel::Steps contestSteps{.begin =
                                             [](engine::Object& lobby) {
                                               if (auto* button = buttonOf(lobby)) button->Initialize();
                                             },
                                         .refresh = refreshButton,
                                         .highlight =
                                             [](engine::Object& lobby) {
                                               refreshButton(lobby);
                                               if (auto* button = buttonOf(lobby)) button->ActiveAnimation();
                                             }};
