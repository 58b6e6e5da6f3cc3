#pragma once
#include <cstdint>

// The currency of a price.
namespace PayType {
enum Type : int { GOLD = 1, BINGDGOLD = 2, COPPER = 3, GONGXIAN = 4, HONOUR = 6, PRESTIGE = 8, VIPSCORE = 9 };
}

struct Price {
  PayType::Type payType = PayType::GOLD;
  int64_t amount = 0;
};

// The shops of the shop table.
namespace ShopType {
enum Type : int { SHOP_SECRET = 0, SHOP_STORE = 1000, SHOP_FORGE = 1001, SHOP_NPC_STORE = 1003 };
}

// The lock on the player's items.
namespace SecurityType {
enum : int { NO_SECURITY_KEY = 0, LOCKED = 1, UNLOCKED = 2 };
}
