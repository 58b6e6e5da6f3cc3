#pragma once
#include <array>

// The dungeons that the code refers to by id.
namespace CopyId {

enum : int {
  DUJIE = 10001,
  MIJING = 10002,
  LIANYU = 10003,
  DATI = 10004,
  LEAGUEBOSS1 = 16110,
  LEAGUEBOSS2 = 16210,
  LEAGUEBOSS3 = 16310,
  SKYDREAMLAND = 17110,
  CHAOS = 18001,
  TAOYUAN = 19001,
  XM_FIRST = 20001,
  XM_LAST = 20014,
  MOBANG = 30001,
  SHENBANG = 30007,
  YUANGU = 30301,
  ZHANXIAN = 30401,
  YICHUI = 30501,
  TANBAO = 30601,
  BANGZHAN = 30701,
  MATERIAL = 50101,
  EXPEDITION = 50201,
  DEFENED = 51101,
  BOSSVIP1 = 70101,
  BOSSVIP2 = 70102,
  BOSSVIP3 = 70103,
  TREASURE = 80101,
  STARCRAFT = 91012,
  CROSSBOSS = 91031,
  DEMON = 92000,
  MINESWEEPER = 93000,
  QIN_QI_LINGJING = 93100,
  SHU_LINGJING = 93300,
  HUA_LINGJING = 93400,
};

inline constexpr std::array<int, 3> LEAGUEBOSS = {LEAGUEBOSS1, LEAGUEBOSS2, LEAGUEBOSS3}, BOSSVIP = {BOSSVIP1, BOSSVIP2, BOSSVIP3};
inline constexpr std::array<int, 5> NEWLY = {60101, 60102, 60103, 60104, 60105};  // dungeons of the tutorial

// For a dungeon of the tutorial: its number, 1 to 5, and the id of the text that an NPC says in it. For all other dungeons, both are 0.
constexpr int getNewlyCopyType(int id) { return id >= NEWLY.front() && id <= NEWLY.back() ? id - NEWLY.front() + 1 : 0; }
constexpr int getTalkId(int id) { return getNewlyCopyType(id) ? 300100 + getNewlyCopyType(id) : 0; }

}  // namespace CopyId
