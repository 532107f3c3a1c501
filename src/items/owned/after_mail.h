#pragma once

// The mailbox has closed: what ran out meanwhile goes, and what its mails may have changed is asked for anew.
void CloseMailBox();
