// The chat servers show the player's name, picture and VIP grade, and must hear when those change.
#pragma once

namespace NetworkProcess {
bool Send_CH_USER_INFO_CHANGED();  // false when one that should know could not be told
}

// Tells the chat a second after the last of several changes.
void tellChatOfProfileSoon();
