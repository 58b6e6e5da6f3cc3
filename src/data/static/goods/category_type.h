#pragma once
#include <array>
#include <string>

// Item categories, and the items that the code refers to by id.
namespace CategoryType {

enum class Category : int {
  WEAPON = 1,
  NECKLACK = 2,
  CLOTH = 3,
  CAESTUS = 4,
  BANGLE = 5,
  CUFF = 6,
  RING = 7,
  SHOUDER = 8,
  AMULET = 9,
  HUIZHANG = 10,
  FABAO = 14,
  REDINSTANT = 201,
  expType = 201,  // potions, and items that give experience
  PET_BLESS = 215,
  MOUNT_BLESS = 219,
  IMMORTALS_BLESS = 225,
  WING_BLESS = 229,
  SPRITE_BLESS = 233,
  MATRIX_BLESS = 283,
  DRAGONSOUL_BLESS = 287,
  CLUB_DAN = 234,    // only for members of a guild
  FIVE_EQUIP = 235,  // worn by the companions
  BOX_TYPES = 261,
  PAY_BOX = 263,
  copperType = 270,
  LINGSHI_TYPE = 290,
  CHILD_EQUIP = 999,
};
using enum Category;

enum : int {  // ids of items
  speakerId = 100007,
  // In lists of awards, the items from expItem to bindGoldItem stand for experience and currencies.
  expItem = 100008,
  copperItem,
  goldItem,
  honourItem,
  featItem,
  leagueDevote,
  leagueMoney,
  bindGoldItem,
  QUCIK_BUY_COPPER_ID = 100029,
  BAG_EXPANSION = 100053,
  SKILL_BOOK = 100116,
  CHANGE_NAME_CARD = 160157,
  TAOYUAN_GANLU = 160416,
  CHANGE_CAREER_CARD = 160482,
  WUTONGMU = 160546,
};

inline constexpr std::array HP_DRUG_IDS = {100001, 100002, 100003, 100004};
inline constexpr int FASHION_FIRST = 160174, FASHION_LAST = 160185;  // costumes

// A piece of the child companion's equipment, and the child's level that unlocks it.
struct ChildEquipment {
  int templateId, level;
};
inline constexpr std::array<ChildEquipment, 8> CHILDEQUIPMENT = {
    {{154001, 25}, {154002, 29}, {154003, 33}, {154004, 37}, {154005, 41}, {154006, 45}, {154007, 49}, {154008, 53}}};

constexpr bool IsEquip(Category category) { return (category >= WEAPON && category <= HUIZHANG) || category == FABAO; }
constexpr bool IsChildEquip(Category category) { return category == CHILD_EQUIP; }
constexpr bool IsLingShi(Category category) { return category == LINGSHI_TYPE; }
constexpr bool IsFiveEquip(Category category) { return category == FIVE_EQUIP; }
constexpr bool IsFashion(int templateId) { return templateId >= FASHION_FIRST && templateId <= FASHION_LAST; }

int getEquipPlace(Category category);  // equipment slot, 0 to 9; -1 for items that are not worn, and for HUIZHANG
std::string getCategoryName(Category category);

}  // namespace CategoryType
