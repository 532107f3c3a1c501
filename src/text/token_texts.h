// Texts of the tables that are made of parts joined by "##": a part is a key, or stands for the item's own
// name, stars or edition.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "data/records/kinds.h"
#include "engine/hook.h"

struct GACHA_TICKET_INFO;
struct RESEARCH_NOTE;

// When a draw is taken out of its mall; none if it stays for ever, or no mall offers it. The malls know it.
inline engine::Hook<std::optional<int64_t>(int32_t gachaType, int32_t productID)> gachaSaleEnd;

namespace util {

const RESEARCH_NOTE* GetResearchNoteIndexZero(int32_t itemInfoID);  // a chapter's first note

// What opens a research note; `unlockType` is a Define::UNLOCK_TYPE.
std::string GetResearchNoteDesc(const RESEARCH_NOTE& chapterData, int32_t index);
std::string GetResearchNoteDesc(int32_t unlockType, int32_t unlockId, int32_t unlockGrade,
                                std::string_view unlockDesc);
std::string GetCollectionDesc(std::string_view desc, ItemKind itemType, int32_t id);
// One part, whose key has "_mp_" in it, is the sentence into which the others are put.
std::string GetMegaphoneDesc(std::string_view desc, ItemKind itemType, int32_t id, int32_t grade);
std::string GetGachaTicketString(std::string_view gachaTicketValues,
                                 const GACHA_TICKET_INFO& gachaTicketInfo);

}  // namespace util
