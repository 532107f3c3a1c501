#include "data/records/user_equip.h"

#include <algorithm>

bool USER_TOURNAMENT_EQUIP_INFO::IsExistItem(TournamentItem::EItem kind, int64_t seq) const {
  const auto holds = [seq](const auto& seqs) {
    return std::find(seqs.begin(), seqs.end(), seq) != seqs.end();
  };
  switch (kind) {
    case TournamentItem::Character:
      return characterSeq == seq;
    case TournamentItem::Dice:
      return diceSeq == seq;
    case TournamentItem::SkillCard:
      return holds(skillcardSeq);
    case TournamentItem::Goods:
      return holds(goodsSeq);
    default:
      return false;
  }
}
