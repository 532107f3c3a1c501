// Who watches gets the match from the relay in batches, and asks for the next whenever one has ended.
#pragma once

struct RelayPull {               // a part of the match's state
  bool hasBegun = false;         // the snapshot is here, and what follows is asked for
  std::optional<double> saidAt;  // of the batch's last message, in seconds since the match's start
};

// The relay is gone, so nothing more is asked for. False: the end has come already.
bool endRelayPull();
// False until the snapshot is here.
bool hasRelayPullBegun();
