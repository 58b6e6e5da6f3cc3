#pragma once
// Random draws that raise the attributes of the god weapon: four slots spin, and the server decides by how much the gains are multiplied.
#include <array>
#include <optional>

#include "ui/kit/windows/base_panel.h"

class AttributeRows;
class CompanionStand;
class LuckGrid;

class GodTalentPanel : public BasePanel {
 public:
  static constexpr int REQUEST_DELAY_FRAMES = 40;
  static constexpr int64_t RESULT_TIMEOUT_MS = 10000;

  GodTalentPanel();

 private:
  void initView();
  void infoUpdate();
  void askToDraw();
  void startDraw(int agreedPrice);
  void requestResult();
  void checkTimeout();
  void stopSlots(std::string symbols);
  std::string pickSymbols(int times);

  CompanionStand& stand_;
  AttributeRows& attributes_;
  std::array<LuckGrid*, 4> slots_{};
  int previousWish_ = 0;
  int agreedPrice_ = 0;
  std::optional<int64_t> requestedAtMs_;  // nullopt if no result is awaited
};
