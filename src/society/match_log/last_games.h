#pragma once

// Asks for the player's last matches and shows them, with every card and piece of equipment that was used.
void showLastGames();
