#include "text/token_texts.h"

#include "core/language.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "text/grade_texts.h"
#include "text/named_piece.h"
#include "text/string_manager.h"

using ITEM_TYPE = Define::ITEM_TYPE;

namespace util {

namespace {

template <class TextOf>
std::string expand(std::string_view description, const TextOf& textOf) {
  std::string text;
  for (const std::string_view part : engine::filledParts(description, "##")) {
    const std::string own = textOf(part);
    if (Language::current().isSpaced && !text.empty() && !own.empty()) text += ' ';
    if (!text::addNamed(text, own)) break;
  }
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  return text;
}

struct Subject {
  int32_t type, id, grade;
  std::string edition = {};

  std::string stars() const { return strings().GetStarString(type, grade, true); }
  std::string name() const { return strings().GetItemTypeString(type, id); }
};

Subject subjectOf(int32_t type, int32_t id, int32_t grade) {
  Subject subject{type, id, grade};
  const auto isMissing = [&](const auto* row, const char* problem) {
    if (!row) engine::logError(problem + std::to_string(id));
    return !row;
  };
  switch (type) {
    case ITEM_TYPE::ITEM_TYPE_DICE:
      ++subject.grade;
      [[fallthrough]];
    case ITEM_TYPE::ITEM_TYPE_CHARACTER:
      if (id == -1) engine::logError("character dice none type");
      break;
    case ITEM_TYPE::ITEM_TYPE_SKILLCARD: {
      const auto* card = tables()._itemSkillCardMap.find(id);
      if (isMissing(card, "skill type none: ")) break;
      subject.grade = card->level;
      subject.edition = editionText(type, card->edition);
      break;
    }
    case ITEM_TYPE::ITEM_TYPE_GOODS: {
      const auto* goods = tables()._itemGoodsMap.find(id);
      if (isMissing(goods, "goods type none: ")) break;
      subject.grade = goods->grade;
      subject.edition = editionText(type, goods->edition);
      break;
    }
    default:
      break;
  }
  return subject;
}

std::string expandFor(std::string_view description, const Subject& subject) {
  return expand(description, [&](std::string_view part) {
    if (part == "GRADE") return subject.stars();
    if (part == "EDITION") return subject.edition;
    if (part == "NAME") return subject.name();
    return strings().GetString(part);
  });
}

}  // namespace

const RESEARCH_NOTE* GetResearchNoteIndexZero(int32_t itemInfoID) {
  return tables().GetResearchNoteListByChapterId(itemInfoID, 0);
}

std::string GetResearchNoteDesc(const RESEARCH_NOTE& chapterData, int32_t index) {
  const bool listed = index >= 0 && index < std::ssize(*chapterData.m_listUnlockId);
  return GetResearchNoteDesc(chapterData.m_unlock_type, listed ? chapterData.m_listUnlockId[index] : -1,
                             chapterData.m_unlock_grade, chapterData.m_unlock_desc);
}

std::string GetResearchNoteDesc(int32_t unlockType, int32_t unlockId, int32_t unlockGrade,
                                std::string_view unlockDesc) {
  if (unlockType == Define::UNLOCK_TYPE::PLAY_COUNT)
    return expand(unlockDesc, [&](auto) { return strings().GetString(unlockDesc, unlockId); });
  return expandFor(unlockDesc, subjectOf(unlockType, unlockId, unlockGrade));
}

std::string GetCollectionDesc(std::string_view desc, ItemKind itemType, int32_t id) {
  const bool known = itemType == ITEM_TYPE::ITEM_TYPE_SKILLCARD || itemType == ITEM_TYPE::ITEM_TYPE_GOODS;
  return expandFor(desc, known ? subjectOf(itemType, id, 0) : Subject{itemType, id, 0});
}

std::string GetMegaphoneDesc(std::string_view desc, ItemKind itemType, int32_t id, int32_t grade) {
  Subject subject = subjectOf(itemType, id, grade);
  if (itemType == ITEM_TYPE::ITEM_TYPE_LANDMARK) {
    if (tables().ItemLandmarks.find(id))
      subject.grade = id % 10;
    else
      engine::logError("landmark type none: " + std::to_string(id));
  }
  std::string sentence;
  const std::string item = expand(desc, [&](std::string_view part) -> std::string {
    if (part == "G" || part == "S") return subject.stars();
    if (part == "E") return subject.edition;
    if (part == "N") return subject.name();
    if (part.find("_mp_") == part.npos) return strings().GetString(part);
    sentence = strings().GetString(part);
    return {};
  });
  return text::format(sentence, item);
}

std::string GetGachaTicketString(std::string_view gachaTicketValues,
                                 const GACHA_TICKET_INFO& gachaTicketInfo) {
  const auto* draw = tables().GetGachaMallInfo(gachaTicketInfo.gachaType, gachaTicketInfo.gachaID);
  return expand(gachaTicketValues, [&](std::string_view part) -> std::string {
    if (!draw) return {};
    const std::string name = strings().GetString(draw->scroll_index1);
    if (part == "NAME") return name;
    if (part == "TICKET") return strings().GetString(part);
    if (part != "TICKETDESC") return {};
    static constexpr std::string_view kinds[] = {"s1860", "s1859", "b1307"};
    const int32_t type = gachaTicketInfo.gachaType;
    const std::string kind = type >= 0 && type < std::ssize(kinds) ? strings().GetString(kinds[type]) : "";
    const auto end = gachaSaleEnd(type, draw->productID);
    const std::string left =
        end ? strings().GetString("TICKETDESC_2", strings().TimeToStr(*end - now(), true))
            : strings().GetString("TICKETDESC_3");
    return strings().GetSpecialString(part, kind, name, left);
  });
}

}  // namespace util
