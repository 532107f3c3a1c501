// A theme's trait: how the map's model follows the messages and moments that every match has. It is called
// once, before the theme's views are made, so the model has changed when a view hears of the same message:
//
//   void follow(ingame_main& main) {
//     main.after<P_GC_GIVE_TURN>(main, [&main](const P_GC_GIVE_TURN& p) { passTurn(main, p); });
//   }
//   const ThemeTrait<MapModel> toys{{MAT_TOY, MAT_TOY_EX}, {follow}};
//
// The messages of the map's own have a MatchHandler.
#pragma once

class ingame_main;

struct MapModel {
  void (*follow)(ingame_main& main) = nullptr;
};
