/*
 * Fetches the state of a running mine sweeper game on request and receives the reward at its end,
 * which the client cannot ask for.
 */
#pragma once
// The mine sweeper, a dungeon in which players clear mines.
#include "protocol/copies.h"

struct MineSweepInfo {
  int monstersLeft = 0, score = 0, secondsLeft = 0, skillTimes = 0;
  // monstersLeft travels in a single unsigned byte, so 255 is the highest number it can show.
  void fields(auto& io) { io.ubyte(monstersLeft).int16(score).int16(secondsLeft).int16(skillTimes); }
};

struct MineSweepResultInfo {
  int exp = 0;
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.int32(exp).template list<uint8_t>(goods, EACH_AWARD); }
};

MESSAGE(MINE_SWEEP_INFO, 20201, NoFields, MineSweepInfo)
MESSAGE(MINE_SWEEP_RESULT_INFO, 20202, NotSent, MineSweepResultInfo)

namespace SceneMessageSender {
inline void sendMineSweeperInfo() { serverSocket().send(MessageType::MINE_SWEEP_INFO); }
}  // namespace SceneMessageSender
