#pragma once
// Random draws that raise the attributes of the god weapon: four slots spin, and the server decides by how much the gains are multiplied.
#include <array>
#include <optional>
#include <random>

#include "ui/kit/windows/base_panel.h"

class AttributeRows;
class CompanionStand;
class LuckGrid;

class GodTalentPanel : public BasePanel {
 public:
  static constexpr int FRAMES_TO_REQUEST = 40;
  static constexpr int64_t PATIENCE = 10000;  // ms to wait for the result of a draw

  GodTalentPanel();

 private:
  void initView();
  void infoUpdate();
  void tapStart();
  void startDraw();
  void tick();
  void land(std::string symbols);
  std::string combinationOf(int times);

  CompanionStand& stand_;
  AttributeRows& attributes_;
  std::array<LuckGrid*, 4> slots_{};
  int wish_ = 0;
  int count_ = 0;                  // frames since the slots began to spin
  int agreedGold_ = 0;             // price that the player has agreed to for this draw
  std::optional<int64_t> sentAt_;  // time in ms at which the request was sent; nullopt if no result is awaited
  std::minstd_rand random_{std::random_device()()};
};
