// Who watches gets the match from the relay in batches, and asks for the next whenever one has ended.
#pragma once

// The relay is gone, so nothing more is asked for. False: the end has come already.
bool endRelayPull();
// False until the snapshot is here.
bool hasRelayPullBegun();
