// The card that tells what a block is worth, or what it does to who comes there. It has a board for each kind
// of block; themes add to it through block_card_facts.h.
#pragma once

#include "match/popups/block_card_facts.h"
#include "ui/back_button.h"
#include "ui/bound.h"
#include "ui/template_class.h"

class MatchStage;
class ingame_main;
struct BaseBlockLink;

class popup_block_info : public engine::Component {
 public:
  void Init(MatchStage& stage);
  void Show(const BoardBlock& block);
  void Show(const BaseBlockLink& offBoard);
  void Hide();            // at once
  void Ok();              // the back key, or a tap on it
  engine::Pending Out();  // leaves; then it is hidden

  void destroyed() override { Hide(); }

 private:
  void clear();
  void popUp();
  bool fillBoard(const BoardBlock& block);  // false: there is nothing to show
  const ingame_main& main() const;
  engine::Ref<BaseBlockLink> linkTo(const BoardBlock& block) const;
  void open(engine::Object& board, const BoardBlock& block);  // with the block's name
  void tint(engine::Object& part, int64_t playerID) const;

  // --- cities and resorts
  void FillBlockTollInfo(const BoardBlock& block, engine::Object& board);
  void fillTolls(const BoardBlock& block, engine::Object& board);
  void showTollRows(const BoardBlock& block, engine::Object& board, bool on);
  std::string BlockExplain(const BoardBlock& block) const;
  void fillBuffs(const BoardBlock& block, engine::Object& icons);
  struct Enhancement;  // that a player has built into the block
  std::vector<Enhancement> enhancementsOf(const BoardBlock& block) const;
  void fillEnhancements(const std::vector<Enhancement>& enhancements) const;
  void markTolls(const BoardBlock& block, const std::vector<Enhancement>& enhancements) const;
  void fillLandmark(const BoardBlock& block);

  // --- what themes lay over them
  void FillCharmInfo();
  void FillConcertTicketInfo(const BoardBlock& block);
  void FillColorfulInfo(const BoardBlock& block, engine::Object& board);
  void FillSugarHighInfo(const BoardBlock& block);

  // --- all others
  void FillSpecialBlockInfo(const BoardBlock& block);
  void FillRandomBlockInfo(const BoardBlock& block);
  void fillCrownOrCastle(const BoardBlock& block);
  void showPlates(bool isRed, bool isBlue);
  void FillMiniBattleBlockInfo(const BoardBlock& block);
  void FillGoldCowBlockInfo();
  void FillCowkingInfo(const BoardBlock& block);
  void FillCircusInfo(const BoardBlock& block);
  bool FillMatTowerInfo(const BoardBlock& block);
  void FillSpecialResortBlockInfo(const BoardBlock& block);

  engine::Ref<MatchStage> stage_;
  BlockCardFacts facts_;
  using Part = Bound<engine::Object>;
  Part boards_{this, "main"}, normalBackBoard_{this, "main/back"}, window_{this, "main/back/frame"};
  Part cityBlockBoard_{this, "main/normal_block"}, resortBlockBoard_{this, "main/resort_block"},
      treasureBoard_{this, "main/treasure_island_block"},
      treasureWindow_{this, "main/treasure_island_block/frame"};
  Part specialBlockBoard_{this, "main/special_block"}, goldCowBlockBoard_{this, "main/gold_cow_block"},
      miniBattleBlockBoard_{this, "main/minibattle_block"}, cowkingBlockInfoObj_{this, "main/cowking_block"},
      sidePlates_{this, "main/5th_name_color"}, circusBlockInfoObj_{this, "main/circus_block"},
      clockworkBoard_{this, "main/8th_block"};
  Part charm_{this, "main/ghostcity_charm_block"}, concert_{this, "main/idolsoccer_block"},
      colorfulBlockInfoObj_{this, "main/colorful_block"}, sweets_{this, "main/sweety_block"};
  Part landmark_{this, "main/normal_block/block_enhance_detail"};
  BackButtonController::Item backButtonEvent_;
};
