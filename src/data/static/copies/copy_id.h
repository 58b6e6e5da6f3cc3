#pragma once
#include <array>

// The dungeons that the code refers to by id.
namespace CopyId {

enum : int {
  DUJIE = 10001,        // tribulation tower
  MIJING = 10002,       // secret realm
  LIANYU = 10003,       // purgatory tower
  DATI = 10004,         // quiz
  LEAGUEBOSS1 = 16110,  // bosses of the guild
  LEAGUEBOSS2 = 16210,
  LEAGUEBOSS3 = 16310,
  SKYDREAMLAND = 17110,  // realms of the world map
  CHAOS = 18001,         // battle of three against three
  TAOYUAN = 19001,       // peach garden of sworn friends
  XM_FIRST = 20001,      // demon dungeons
  XM_LAST = 20014,
  MOBANG = 30001,    // fights for a post in the list of demons
  SHENBANG = 30007,  // fights for a post in the list of gods
  YUANGU = 30301,    // camp war
  ZHANXIAN = 30401,  // ranked duel
  YICHUI = 30501,    // butterfly hunt
  TANBAO = 30601,    // treasure dig
  BANGZHAN = 30701,  // guild war
  MATERIAL = 50101,
  EXPEDITION = 50201,
  DEFENED = 51101,   // guard dungeon
  BOSSVIP1 = 70101,  // bosses for VIP players
  BOSSVIP2 = 70102,
  BOSSVIP3 = 70103,
  TREASURE = 80101,   // treasure hunt
  STARCRAFT = 91012,  // contest between players of several servers
  CROSSBOSS = 91031,  // boss for several servers
  DEMON = 92000,      // demon tower of the home
  MINESWEEPER = 93000,
  QIN_QI_LINGJING = 93100,  // spirit realm
  SHU_LINGJING = 93300,     // first race through a spirit realm
  HUA_LINGJING = 93400,     // second race
};

inline constexpr std::array<int, 3> LEAGUEBOSS = {LEAGUEBOSS1, LEAGUEBOSS2, LEAGUEBOSS3}, BOSSVIP = {BOSSVIP1, BOSSVIP2, BOSSVIP3};
inline constexpr std::array<int, 5> NEWLY = {60101, 60102, 60103, 60104, 60105};  // dungeons of the tutorial

// For a dungeon of the tutorial: its number, 1 to 5, and the id of the text that an NPC says in it. For all other dungeons, both are 0.
constexpr int getNewlyCopyType(int id) { return id >= NEWLY.front() && id <= NEWLY.back() ? id - NEWLY.front() + 1 : 0; }
constexpr int getTalkId(int id) { return getNewlyCopyType(id) ? 300100 + getNewlyCopyType(id) : 0; }

}  // namespace CopyId
