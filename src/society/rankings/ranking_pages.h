// The rankings that the popup shows, each on a page of its own. A page draws itself anew whenever the
// player's record or its list has changed.
#pragma once

#include "society/rankings/ranking_model.h"
#include "society/rankings/ranking_view.h"

// The ladder of beginners. Who is still being placed sees how that works instead of a list.
class RankingNewbie {
 public:
  enum class Tab { LADDER_NEW_MY, LADDER_NEW_BEST };
  RankingNewbie(PopupRankingModel& model, NewbieRankingViewComponents& view) : model_(model), view_(view) {}
  void Reset();
  RankingHead UpdateContent(Tab tab);

 private:
  std::string rankText() const;

  PopupRankingModel& model_;
  NewbieRankingViewComponents& view_;
};

class RankingPage {
 public:
  RankingPage(PopupRankingModel& model, NormalRankingViewComponents& view) : model_(model), view_(view) {}
  virtual ~RankingPage() = default;
  virtual RankingHead UpdateContent() = 0;
  virtual std::optional<size_t> GetMyIndex() const { return {}; }

 protected:
  PopupRankingModel& model_;
  NormalRankingViewComponents& view_;
};

// The top of the ladder: all together, and the three grades that have no steps.
class RankingGenius : public RankingPage {
 public:
  enum Tab { TOP100, GENIUS, CHALLENGER, MASTER, tabs };
  using RankingPage::RankingPage;
  RankingHead UpdateContent() override;
  std::optional<size_t> GetMyIndex() const override;
  void turn(int by) { tab = static_cast<Tab>((tab + by + tabs) % tabs); }

  Tab tab = TOP100;

 private:
  const PopupRankingModel::Users& users() const;
  void showProgress();
};

class RankingBestDamage : public RankingPage {
 public:
  using RankingPage::RankingPage;
  RankingHead UpdateContent() override;

 private:
  std::vector<RankingEntry> ranked() const;
  void showOwn();
  int64_t GetNextRankDamagePoint() const;  // to the next better reward; 0 when there is none
};

class RankingBestAsset : public RankingPage {
 public:
  using RankingPage::RankingPage;
  RankingHead UpdateContent() override;
};

class RankingHardcore : public RankingPage {
 public:
  using RankingPage::RankingPage;
  RankingHead UpdateContent() override;
  bool showsCurrent = false;  // shows the running streak and not the best one
};

std::string seasonMapName();  // empty when the table lacks the season's map
