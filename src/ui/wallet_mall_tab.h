// The argument of the popup WALLET_MALL.
#pragma once

enum class WalletMallTab { CASH, GOLD, REVIEW };
