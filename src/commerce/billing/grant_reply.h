// What follows the billing service's answer to a grant.
#pragma once

#include "commerce/billing/billing_requests.h"

namespace billing {

void OnReceiveGiveMeInAppItem(const std::string& paymentKey,
                              const web::Outcome<PacketReceiveGiveMeInAppItem>& reply);
void ShowMessage(std::string message);

}  // namespace billing
