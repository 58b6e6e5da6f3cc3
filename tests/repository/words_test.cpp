// Players must meet only one name for each thing. docs/words.md lists these names; STRAYS lists the names that they have replaced.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

// Searches the files under three folders line by line for names that have been replaced, and
// reports the file, the line and the name to use instead. A name also counts inside a longer word,
// so 秘境探宝 is reported for its own pair and for 探宝 too.
TEST(Words, AreTheAgreedTerms) {
  // The stray comes first, its replacement second. A stray must not be part of any wording that is
  // still wanted.
  constexpr std::pair<const char*, const char*> STRAYS[] = {
      {"绑定钻石", "绑钻"},     {"战斗力", "战力"},       {"评分", "战力"},         {"战骑", "坐骑"},         {"羽翼", "翅膀"},
      {"形象", "外形"},         {"幻化", "换上, 化形"},   {"世界妖王", "世界首领"}, {"跨服妖王", "跨服首领"}, {"VIP妖王", "VIP首领"},
      {"帮派争霸", "帮战"},     {"竞技场", "竞技"},       {"一锤定音", "百花捕蝶"}, {"秘境探宝", "荒原挖宝"}, {"探宝", "挖宝"},
      {"桃园副本", "桃园秘境"}, {"行囊", "背包"},         {"爱侣", "伴侣"},         {"婚约", "姻缘"},         {"结婚戒指", "婚戒"},
      {"配饰", "佩饰"},         {"结拜", "结义"},         {"领悟", "抽取"},         {"技能残页", "仙童残页"}, {"请出", "请离"},
      {"解锁", "开启"},         {"激励", "鼓舞"},         {"首充有礼", "首充大礼"}, {"首充豪礼", "首充大礼"}, {"消费礼包", "消费好礼"},
      {"七日礼", "七日登录"},   {"合服庆典", "合服活动"}, {"合服转盘", "寻宝转盘"}, {"排行奖励", "排名奖励"}, {"神秘商店", "奇珍商店"},
      {"（可接受）", "可接取"}, {"可提交", "可交付"},     {"领养", "激活"},         {"红包袋", "红包礼"},     {"觉醒任务", "觉醒试炼"},
      {"跨服充值榜", "充值榜"}, {"金块", "钻石"},         {"馈赠", "礼包"},         {"农田", "土地"},         {"占领", "收服"},
      {"级开放", "级开启"}};
  // The paths are relative to the working directory, and a missing folder throws. The tests are
  // not searched, so this table does not report itself.
  for (const char* root : {"assets", "src", "sandbox"})
    for (auto& entry : std::filesystem::recursive_directory_iterator(root)) {
      if (!entry.is_regular_file()) continue;
      std::ifstream in(entry.path());
      for (std::string line; std::getline(in, line);)
        for (auto [stray, term] : STRAYS)
          EXPECT_EQ(line.find(stray), line.npos) << entry.path() << " says " << stray << ", not " << term << ": " << line;
    }
}
