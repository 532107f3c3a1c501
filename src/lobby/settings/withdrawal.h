#pragma once

// Asks the server to close the player's account, who has agreed to that.
void closeAccount();
