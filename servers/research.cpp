#include "servers/research.h"

#include <set>

#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "net/messages/research.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;
using Unlock = Define::UNLOCK_TYPE;
constexpr int32_t mostNotesTold = 32;

struct Research {
  explicit Research(Player& player);
  std::map<int32_t, int32_t> capsules;
  std::vector<USER_RESEARCH_NOTE_INFO> notes;
};

const RESEARCH_NOTE* rowOf(int32_t chapter, int32_t idx) {
  return tables().GetResearchNoteListByChapterId(chapter, idx);
}
bool isGuildChapter(int32_t chapter) { return noteTypeOf(chapter) == Define::NOTE_TYPE::GUILD; }

bool owns(Player& player, const RESEARCH_NOTE& head) {
  const Belongings& owned = player.state<Belongings>();
  const int32_t id = head.m_listUnlockId->empty() ? -1 : head.m_listUnlockId[0];
  switch (head.m_unlock_type) {
    case Unlock::CHARACTER:
      return std::ranges::any_of(owned.characters, [&](const USER_ITEM_CHARACTER& one) {
        return one.iteminfo_char_ID == id && one.grade >= head.m_unlock_grade;
      });
    case Unlock::DICE:
      return std::ranges::any_of(owned.dice, [&](const USER_ITEM_DICE& one) {
        return one.iteminfo_dice_ID == id && one.enchant_value >= head.m_unlock_grade;
      });
    case Unlock::SKILLCARD:
      return std::ranges::count(owned.skillCards, id, &USER_ITEM_SKILL::iteminfo_skill_ID) > 0;
    case Unlock::GOODS:
      return std::ranges::count(owned.goods, id, &USER_ITEM_GOODS::iteminfo_ID) > 0;
    case Unlock::GUILD:
      return player.userInfo.guildSeq > 0;
    default:
      return true;
  }
}

// Opens the chapters that can be opened now, and answers their notes.
std::vector<USER_RESEARCH_NOTE_INFO> openNew(Player& player, Research& research) {
  std::set<int32_t> known;
  for (const USER_RESEARCH_NOTE_INFO& note : research.notes) known.insert(note.m_chapter_id);
  std::vector<USER_RESEARCH_NOTE_INFO> opened;
  for (int32_t kind = Define::NOTE_TYPE::CHARACTER; kind <= Define::NOTE_TYPE::GUILD; ++kind)
    for (const RESEARCH_NOTE* head : tables().GetResearchNoteListChapterIdx(kind, 0)) {
      if (known.contains(head->m_chapter_id) || *head->m_open_date > player.servers.clock.now() ||
          !owns(player, *head))
        continue;
      for (const RESEARCH_NOTE* row : tables().GetResearchNoteList(kind, head->m_chapter_id))
        opened.push_back({player.id, kind, row->m_chapter_id, row->m_idx});
    }
  research.notes.insert(research.notes.end(), opened.begin(), opened.end());
  return opened;
}

// The sample account has learned a little, and can go on everywhere.
Research::Research(Player& player) {
  openNew(player, *this);
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  capsules[Define::RESEARCH_COMMON_CAPSULE] = 40;
  for (const USER_RESEARCH_NOTE_INFO& note : notes)
    if (note.m_idx == 0) capsules[note.m_chapter_id] = 12;
  for (USER_RESEARCH_NOTE_INFO& note : notes) {
    const RESEARCH_NOTE& row = *rowOf(note.m_chapter_id, note.m_idx);
    if (note.m_idx == 0 || isGuildChapter(note.m_chapter_id)) continue;
    const bool isFirst = note.m_chapter_id % Define::RESEARCH_NOTE_CHAPTER_SEED == 1 && note.m_idx == 1;
    note.m_gauge = isFirst ? row.m_max_gauge : (note.m_chapter_id + note.m_idx * 3) % row.m_max_gauge;
    note.m_got_reward = isFirst;
  }
}

// Who gets an item finds its chapter open.
struct Opening {
  explicit Opening(Servers& servers) {
    constexpr double seconds = 3;
    servers.clock.every(seconds, [&servers] {
      for (Player* player : servers.accounts()) {
        if (!player->isOnline()) continue;
        P_GC_USER_RESEARCH_NOTE opened;
        opened.listNotes = openNew(*player, player->state<Research>());
        if (!opened.listNotes.empty()) player->send(opened);
      }
    });
  }
};

// Chapters also open while the player is away.
const OnLogin tell{[](Player& player) {
  player.servers.state<Opening>();
  auto& research = player.state<Research>();
  openNew(player, research);
  P_GC_USER_CAPSULE capsules;
  for (const auto& [chapter, count] : research.capsules)
    capsules.listCapsules.push_back({player.id, chapter, count});
  player.send(capsules);
  P_GC_USER_RESEARCH_NOTE notes;
  notes.listNotes = research.notes;
  player.send(notes);
}};

// A note that is not full yet, by its weight. None if all are.
USER_RESEARCH_NOTE_INFO* draw(Player& player, int32_t chapter) {
  const auto weightOf = [&](const RESEARCH_NOTE* row) {
    const USER_RESEARCH_NOTE_INFO* note = noteOf(player, chapter, row->m_idx);
    const bool canBeFilled = note && row->m_idx > 0 && note->m_gauge < row->m_max_gauge;
    return canBeFilled ? std::max(row->m_probability, 1) : 0;
  };
  const auto rows = tables().GetResearchNoteList(noteTypeOf(chapter), chapter);
  const auto* drawn = player.chance.weighted(rows, weightOf);
  return drawn ? noteOf(player, chapter, (*drawn)->m_idx) : nullptr;
}

const Answer use{[](Player& player, const P_CG_USE_CAPSULE& request) {
  const int32_t chapter = request.chapter_id, capsule = request.capsule_id;
  const bool isCommon = capsule == Define::RESEARCH_COMMON_CAPSULE;
  const RESEARCH_NOTE* head = rowOf(chapter, 0);
  USER_RESEARCH_NOTE_INFO* note = head ? draw(player, chapter) : nullptr;
  if (!note || (capsule != chapter && !isCommon) || (isCommon && isGuildChapter(chapter)))
    return player.refuse(CODE::ERROR_CAPSULE);
  int32_t& held = capsulesOf(player, capsule);
  if (request.use_currency_type == ITEM::ITEM_TYPE_CAPSULE) {
    if (request.use_quantity != 1 || held < 1) return player.refuse(CODE::ERROR_CAPSULE);
    --held;
  } else if (request.use_currency_type != head->m_buy_capsule_item_type ||
             !pay(player, head->m_buy_capsule_item_type, head->m_buy_capsule_item_value)) {
    return player.refuse(CODE::ERROR_CAPSULE);
  }
  ++note->m_gauge;
  P_GC_USE_CAPSULE reply;
  reply.currency_type = request.use_currency_type;
  reply.wallet_info = player.wallet;
  reply.capsule = {player.id, capsule, held};
  reply.user_note_info = *note;
  player.send(reply);
}};

// A guild's chapter pays the guild, which counts it among the member's points of the week. Then it can be
// researched again.
void payGuild(Player& player, const REWARD_ITEM_INFO& prize) {
  if (Guild* guild = guilds(player.servers).of(player))
    guild->gainWeekPoints(player, prize.reward_iteminfo_value * Define::ONE_HUNDRED_MILLION);
}

void beginAnew(Player& player, int32_t chapter) {
  P_GC_USER_RESEARCH_NOTE notes;
  for (const RESEARCH_NOTE* row : tables().GetResearchNoteList(noteTypeOf(chapter), chapter)) {
    USER_RESEARCH_NOTE_INFO& note = *noteOf(player, chapter, row->m_idx);
    note.m_gauge = 0;
    note.m_got_reward = false;
    notes.listNotes.push_back(note);
  }
  player.send(notes);
}

const Answer reward{[](Player& player, const P_CG_GET_REWARD_RESEARCH& request) {
  const RESEARCH_NOTE* row = rowOf(request.chapter_id, request.idx);
  USER_RESEARCH_NOTE_INFO* note = noteOf(player, request.chapter_id, request.idx);
  if (!row || !note || note->m_got_reward) return player.refuse(CODE::ERROR_RESEARCH_NOTE_REWARD);
  const bool isChapter = request.idx == 0;
  const auto claimed =
      std::ranges::count_if(player.state<Research>().notes, [&](const USER_RESEARCH_NOTE_INFO& one) {
        return one.m_chapter_id == request.chapter_id && one.m_idx > 0 && one.m_got_reward;
      });
  if (isChapter ? claimed < notesOfChapter : note->m_gauge < row->m_max_gauge)
    return player.refuse(CODE::ERROR_RESEARCH_NOTE_REWARD);

  note->m_got_reward = true;
  const REWARD_ITEM_INFO& prize = isChapter ? row->m_chapter_reward : row->m_reward_item;
  if (isChapter && isGuildChapter(request.chapter_id)) {
    payGuild(player, prize);
    beginAnew(player, request.chapter_id);
  } else if (prize.reward_ItemType > 0) {
    mail(player, prize);
  }
  P_GC_GET_REWARD_RESEARCH reply;
  reply.chapter_id = request.chapter_id;
  reply.idx = request.idx;
  reply.user_note = *note;
  player.send(reply);
}};

const Answer sell{[](Player& player, const P_CG_SELL_CAPSULE& request) {
  const int32_t chapter = request.chapter_id;
  const RESEARCH_NOTE* head = isGuildChapter(chapter) ? nullptr : rowOf(chapter, 0);
  int32_t& held = capsulesOf(player, chapter);
  if (!head || request.quantity < 1 || request.quantity > held) return player.refuse(CODE::ERROR_CAPSULE);
  held -= request.quantity;
  REWARD_ITEM_INFO proceeds = head->m_sell_capsule_reward;
  proceeds.reward_iteminfo_value *= request.quantity;
  mail(player, proceeds);
  P_GC_SELL_CAPSULE reply;
  reply.capsule = {player.id, chapter, held};
  player.send(reply);
}};

}  // namespace

int32_t& capsulesOf(Player& player, int32_t chapterId) {
  return player.state<Research>().capsules[chapterId];
}

USER_RESEARCH_NOTE_INFO* noteOf(Player& player, int32_t chapterId, int32_t idx) {
  for (USER_RESEARCH_NOTE_INFO& note : player.state<Research>().notes)
    if (note.m_chapter_id == chapterId && note.m_idx == idx) return &note;
  return nullptr;
}

USER_NOTE_INFO abilitiesOf(Player& player) {
  USER_NOTE_INFO learned;
  for (const USER_RESEARCH_NOTE_INFO& note : player.state<Research>().notes) {
    const RESEARCH_NOTE* row = note.m_got_reward ? rowOf(note.m_chapter_id, note.m_idx) : nullptr;
    if (row && (row->m_apply_type > 0 || !row->m_script->empty()) &&
        std::ssize(learned.listChapterData) < mostNotesTold)
      learned.listChapterData.push_back({note.m_chapter_id, note.m_idx});
  }
  return learned;
}

}  // namespace servers
