// What the lobby tells the popups that it opens.
#pragma once

#include "commerce/packages/packages.h"
#include "missions/betting/betting_args.h"
#include "society/friends/community_arg.h"
#include "society/rankings/ranking_args.h"
#include "ui/user_info_arg.h"
#include "ui/wallet_mall_tab.h"
