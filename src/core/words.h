#pragma once
// Keys of words that many screens use: texts(Word::none). The comment shows the Chinese text.
#include <string_view>

namespace Word {
inline constexpr std::string_view ok = "common.btnlabel1";                  // 确定
inline constexpr std::string_view cancel = "common.btnlabel2";              // 取消
inline constexpr std::string_view buy = "common.btnlabel10";                // 购买
inline constexpr std::string_view use = "common.btnlabel56";                // 使用
inline constexpr std::string_view equip = "common.btnlabel23";              // 装备
inline constexpr std::string_view strengthen = "common.btnlabel27";         // 强化
inline constexpr std::string_view exchange = "common.btnlabel57";           // 兑换
inline constexpr std::string_view claim = "common.btnlabel37";              // 领取
inline constexpr std::string_view claimable = "common.btnlabel36";          // 可领取
inline constexpr std::string_view claimed = "common.btnlabel63";            // 已领取
inline constexpr std::string_view none = "common.btnlabel75";               // 无
inline constexpr std::string_view eventOver = "common.btnlabel77";          // 活动已结束
inline constexpr std::string_view diamonds = "common.btnlabel58";           // 钻石
inline constexpr std::string_view notEnoughDiamonds = "common.btnlabel11";  // 钻石不足
inline constexpr std::string_view copper = "common.btnlabel67";             // 铜币
inline constexpr std::string_view needsLevel = "common.btnlabel50";         // 等级不足，需要%s级
// Placed after a number: 42级, 3阶, 12万, 5天. "Left" is placed before it.
inline constexpr std::string_view level = "common.btnlabel48";        // 级
inline constexpr std::string_view stage = "common.btnlabel45";        // 阶
inline constexpr std::string_view tenThousand = "common.btnlabel44";  // 万
inline constexpr std::string_view days = "common.btnlabel6";          // 天
inline constexpr std::string_view points = "common.btnlabel66";       // 分
inline constexpr std::string_view seconds = "common.btnlabel64";      // 秒
inline constexpr std::string_view left = "common.btnlabel69";         // 剩余
// The companions, by the names of CompanionKind.
inline constexpr std::string_view pet = "common.btnlabel14";      // 宠物
inline constexpr std::string_view rider = "common.btnlabel15";    // 坐骑
inline constexpr std::string_view god = "common.btnlabel16";      // 神兵
inline constexpr std::string_view wing = "common.btnlabel17";     // 翅膀
inline constexpr std::string_view sprite = "common.btnlabel19";   // 精灵
inline constexpr std::string_view fazhen = "common.btnlabel20";   // 法阵
inline constexpr std::string_view longhun = "common.btnlabel21";  // 龙魂
// Attributes.
inline constexpr std::string_view attack = "common.btnlabel32";   // 攻击
inline constexpr std::string_view defence = "common.btnlabel33";  // 防御
}  // namespace Word
