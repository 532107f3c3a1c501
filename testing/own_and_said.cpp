/*
 * Compares the records that the game holds of its player with those in the servers' account and
 * returns one line of text for each difference. Records are flattened into lists of named texts,
 * so one generic comparison serves wallet, equipment, dice and mails alike. Single records are
 * compared field by field. Lists are compared by count, and then each record of the servers is
 * looked up in the game by its seq. While a match runs, what the servers learn only at its end is
 * left out.
 */
#include "testing/own_and_said.h"

#include "app/game_global.h"
#include "data/records/named_fields.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "pets/shared/pet_manager.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/pets.h"
#include "tuning/map/tuning_state.h"

namespace {

using Fields = std::vector<std::pair<std::string, std::string>>;

// The record is taken by value, so the walk gets a copy and not the record of the game or the
// account.
template <class Record>
Fields fieldsOf(Record record) {
  Fields fields;
  const data::NamedFields::Each note = [&](const data::Field& field) {
    fields.emplace_back(field.name, field.text());
  };
  data::NamedFields walk(note);
  record.fields(walk);
  return fields;
}

// Leaves out what is empty or exactly "0", so that a missing record is told by what it holds: a
// seq of 7 and a value of 0 give " seq=7".
template <class Record>
std::string described(const Record& record) {
  std::string all;
  for (const auto& [name, value] : fieldsOf(record))
    if (!value.empty() && value != "0") all += ' ' + name + '=' + value;
  return all;
}

struct Comparison {
  std::vector<std::string> differences;

  template <class Record>
  void compare(const std::string& name, const Record& own, const Record& said,
               std::initializer_list<std::string_view> except = {}) {
    const Fields left = fieldsOf(own), right = fieldsOf(said);
    // Fields are paired by position, which works because both lists come from the same record
    // type. A difference in a field named in `except` is passed over.
    for (size_t i = 0; i < left.size(); ++i)
      if (left[i] != right[i] && std::ranges::count(except, left[i].first) == 0)
        differences.push_back(name + '.' + left[i].first + " is " + left[i].second + ", the servers say " +
                              right[i].second);
  }

  // `own` gives the record that the game has, or none.
  template <class Record, class Own>
  void compareAll(const std::string& name, size_t count, const std::vector<Record>& said, Own own) {
    // Only the servers' records are looked up below, so one that the game alone has shows just
    // here, in the count. If each side has 3 and one of them is unknown to the other, the counts
    // agree and only the lookup tells of it.
    if (count != said.size())
      differences.push_back(std::to_string(count) + ' ' + name + ", the servers say " +
                            std::to_string(said.size()));
    for (const Record& one : said) {
      const std::string title = name + ' ' + std::to_string(one.seq);
      const std::optional<Record> held = own(one.seq);
      if (held)
        compare(title, *held, one);
      else
        differences.push_back(title + " is missing:" + described(one));
    }
  }
};

// Turns what a lookup has found into a copy of its plain record. A null `held` becomes nullopt,
// which compareAll() tells as missing. `record` takes the record out of the game's wrapper, and is
// std::identity where there is nothing to unwrap.
template <class Record, class Pointer>
std::optional<Record> copied(const Pointer& held, auto record) {
  return held ? std::optional<Record>(record(*held)) : std::nullopt;
}

}  // namespace

std::vector<std::string> differencesFrom(servers::Player& account) {
  const Inventory& items = inventory();
  const auto& said = account.state<servers::Belongings>();
  const auto& keepsakes = account.state<servers::Keepsakes>();
  Comparison all;
  all.compare("wallet", global().WalletInfo, account.wallet);
  all.compare("privileges", global().privilegeInfo, account.privilege);
  if (!global().isInMatch()) {  // a running match tells the rest at its end
    // Who looks at trophies asks for them.
    all.compare("user", global().OwnerInfo, account.userInfo,
                {"logouttime", "guildJoinTime", "tournament1stCount", "tournament2ndCount",
                 "tournament4thCount", "tournament8thCount"});
    // The game shows pets and cities from their own records. Those in the equipment are only for a match, whose
    // start tells them anew.
    USER_EQUIP_INFO worn = global().EquipInfo, told = account.equip;
    // Emptied first, because the tuning may know fewer blocks than there are places, and what was
    // left in the others would count as a difference.
    worn.blockEnhanceInfo = {};
    std::ranges::copy(std::views::values(tuning::blocks()._dicEnhanceInfo), worn.blockEnhanceInfo.begin());
    // The two sides may list the same blocks in another order: 3, 1 and 1, 3 are no difference.
    for (USER_EQUIP_INFO* equipment : {&worn, &told})
      std::ranges::sort(equipment->blockEnhanceInfo, {}, &USER_BLOCK_ENHANCE_INFO::blockId);
    // These two are taken from the account and so can't differ. The pets' equipment is the game's
    // own and is really compared.
    worn.petInfo = account.equip.petInfo;
    worn.petAbilityInfo = account.equip.petAbilityInfo;
    worn.petEquipInfo = pets().GetPetEquipInfo();
    all.compare("equipment", worn, told);
    all.compareAll(
        "pets", size_t(pets().AllPetCount()), account.state<servers::PetHouse>().pets,
        [](int64_t seq) { return pets().holds(seq) ? std::optional(pets().GetPet(seq)) : std::nullopt; });
  }
  all.compareAll("characters", items._characterList.size(), said.characters, [&](int64_t seq) {
    return copied<USER_ITEM_CHARACTER>(items.GetCharacter(seq, false),
                                       [](const Character& one) { return one.userItemCharacter; });
  });
  all.compareAll("dice", items._diceList.size(), said.dice, [&](int64_t seq) {
    return copied<USER_ITEM_DICE>(items.GetDiceBySeq(seq), std::identity());
  });
  all.compareAll("cards", items._skillCardList.size(), said.skillCards, [&](int64_t seq) {
    return copied<USER_ITEM_SKILL>(items.GetSkillCard(seq),
                                   [](const SkillCard& one) { return one.UserItemSkill(); });
  });
  all.compareAll("goods", items._lstGoods.size(), said.goods, [&](int64_t seq) {
    return copied<USER_ITEM_GOODS>(items.GetGoods(seq), [](const Goods& one) { return one._userItemGoods; });
  });
  // Either side may keep the record of what is used up.
  const auto isLeft = [](const USER_ITEM_OTHER& one) { return one.value > 0; };
  // What is used up is dropped from both counts. With values 5 and 0 in the game and only the 5 in
  // the account, each side counts 1.
  std::vector<USER_ITEM_OTHER> left;
  std::ranges::copy_if(keepsakes.others, std::back_inserter(left), isLeft);
  const auto held =
      std::ranges::count_if(items._otherItemList, [&](const auto& entry) { return isLeft(entry.second); });
  all.compareAll("other items", size_t(held), left, [&](int64_t seq) {
    return copied<USER_ITEM_OTHER>(items.GetOtherItem(seq), [](const OtherItem& one) { return one; });
  });
  all.compareAll("landmarks", items._landMarkItemList.size(), keepsakes.landmarks, [&](int64_t seq) {
    return copied<USER_ITEM_LANDMARK>(items.GetLandMarkItem(seq), std::identity());
  });
  // The game keeps its mails in two lists and the account in one, so the two sizes are added.
  if (!global().isInMatch())  // the lobby asks for them
    all.compareAll("mails", mailbox()._lstMail.size() + mailbox()._lstMailBadge.size(),
                   account.state<servers::Mailbox>().mails, [&](int64_t seq) {
                     return copied<USER_MAIL_INFO>(mailbox().GetMailAll(seq), std::identity());
                   });
  return std::move(all.differences);
}
