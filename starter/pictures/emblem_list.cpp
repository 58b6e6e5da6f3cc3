/*
 * A table that turns words in a picture's name into a small drawing kept as plain text. bestMatch
 * scores the rows by their words, emblem takes the tilt of the winner, and paint reads its parts
 * from left to right, so what stands last in a row lies on top. The order of the rows matters
 * twice: of equally good rows the first wins, and a name that matches nothing is given one of the
 * first 24, from the sword to the copper coin. Adding or moving a row among those changes the
 * pictures of unmatched names. A row without a third value keeps the tilt of 0.
 */
#include "pictures/emblems.h"

namespace art {

// A new emblem is a new row: the words that call for it, then its parts. English, pinyin and Chinese words may stand side by side.
static constexpr Emblem list[] = {
    {"sword ui_pk mainmenu_in_btn4 weapon jian blade attack fight zhan 剑 刀 武器 斩",
     "s M50 0 L60 14 L58 64 L42 64 L40 14Z; s+ M50 0 L50 64 L42 64 L40 14Z; g M24 60 Q50 70 76 60 L78 70 Q50 78 22 70Z; "
     "w B44 73 12 16 3; * O50 93 6",
     40},
    {"bow arrow gong shoot 弓 箭",
     "w M30 2 Q92 50 30 98 L24 92 Q70 50 24 8Z; i B24 8 3 84 1; s M96 50 L78 41 L78 59Z; g B14 47 66 6 2; "
     "v M20 40 L30 47 L30 53 L20 60 L8 60 L16 50 L8 40Z",
     -40},
    {"staff mainmenu_btn5 wand magic fabao 杖 法",
     "w B45 34 10 66 4; g M50 46 Q18 38 28 4 Q34 28 50 32 Q66 28 72 4 Q82 38 50 46Z; * O50 18 14; *+ O46 13 5", 35},
    {"shield defence guard protect 盾 防 护体 护宝 钟",
     "g M50 4 L90 16 Q92 70 50 96 Q8 70 10 16Z; * M50 15 L79 24 Q80 62 50 83 Q20 62 21 24Z; i S50 46 20 9 5"},
    {"robe cloth armour equip fashion 衣 袍 甲 装 衫 裙 服 衣图 袍图",
     "* M32 10 L50 20 L68 10 L96 36 L82 54 L74 46 L80 92 L20 92 L26 46 L18 54 L4 36Z; i M36 8 L50 18 L64 8 L54 50 L46 50Z; "
     "g B25 56 50 10 2; v B46 56 9 26 2"},
    {"helmet mainmenu_btn1 hat head 帽 盔 冠",
     "v M50 18 Q34 -4 66 0 Q58 8 54 18Z; * M12 60 Q12 16 50 16 Q88 16 88 60 L88 84 L68 88 L68 60 L32 60 L32 88 L12 84Z; "
     "g M10 50 Q50 40 90 50 L90 62 Q50 52 10 62Z; i O50 50 7"},
    {"boot shoe speed 鞋 靴 足迹",
     "* M32 10 L64 10 L62 54 Q92 58 94 82 L28 82Z; w B24 80 72 11 4; g B28 8 40 13 4; i M62 56 L70 52 L72 60 L64 64Z"},
    {"ring oath marry 戒 指", "g O50 64 31 O50 64 19; *+ M50 2 L70 18 L50 40 L30 18Z; * M50 12 L70 18 L50 40 L30 18Z"},
    {"goblet 酒盏", "* M8 14 L92 14 Q88 58 56 62 L56 80 L74 92 L26 92 L44 80 L44 62 Q12 58 8 14Z; i E50 16 38 7; g B24 34 52 7 2"},
    {"flower_item_icon 玫瑰",
     "l B46 48 8 50 3; l M50 84 Q56 58 88 62 Q82 88 50 84Z; v M22 12 L50 22 L78 12 Q84 58 50 60 Q16 58 22 12Z; v+ M32 6 L68 6 Q68 40 50 44 "
     "Q32 40 32 6Z"},
    {"ui_yanhuaicon 烟花 礼花 爆竹", "w B47 66 6 32 2; v B34 28 32 46 3; g M50 0 L72 30 L28 30Z; g B34 48 32 8 1", 30},
    {"同心结", "v B46 0 8 74 3; v O22 40 13; v O78 40 13; v M50 10 L80 40 L50 70 L20 40Z; g O50 40 9; v+ M42 74 L58 74 L64 100 L36 100Z"},
    {"梧桐木", "w B4 52 84 32 14; w+ B14 18 80 32 14; i E18 68 12 15; w- E18 68 5 7; i E28 34 12 15; w- E28 34 5 7", -15},
    {"圆灵石", "* O50 50 42; *+ O38 36 14"},
    {"方灵石", "* B12 12 76 76 8; *+ B24 24 36 36 4"},
    {"角灵石", "* M50 6 L96 88 L4 88Z; *+ M50 28 L62 64 L28 72Z"},
    {"菱灵石", "* M50 2 L88 50 L50 98 L12 50Z; *+ M50 18 L56 50 L28 50Z"},
    {"甘露", "j+ M50 4 Q86 52 82 68 Q78 94 50 94 Q22 94 18 68 Q14 52 50 4Z; i E38 64 6 12"},
    {"necklace jewelry peishi amulet 链 佩", "g O50 36 35 O50 36 28; * M50 54 L66 72 L50 98 L34 72Z; *+ M50 54 L56 72 L50 90 L42 72Z"},
    {"potion medicine elixir drug hpitem 药 丹 瓶",
     "i M39 16 L61 16 L61 36 Q88 50 86 72 Q82 94 50 94 Q18 94 14 72 Q12 50 39 36Z; "
     "* M19 60 Q34 54 50 60 Q66 66 81 60 Q86 88 50 88 Q14 88 19 60Z; w B36 4 28 15 5; *+ O38 74 5; *+ O58 70 3.5"},
    {"gem mysticalshop jewel baoshi stone crystal diamond lingshi 石 宝 玉 钻",
     "* M28 12 L72 12 L94 40 L50 94 L6 40Z; *+ M28 12 L72 12 L66 40 L34 40Z; *- M66 40 L94 40 L50 94Z; *+ M6 40 L34 40 L50 94Z"},
    {"scroll quest task charter mission 卷 符 任务",
     "i B20 16 60 68 1; w B8 8 84 15 7; w B8 77 84 15 7; g B4 10 8 11 3; g B88 10 8 11 3; v O50 50 14; i S50 50 9 4 4"},
    {"book ui_plan skill learn descript 书 谱 技能",
     "i B24 18 62 74 4; * B16 10 62 76 6; *- B16 10 12 76 4; i B38 24 30 34 3; v S53 41 11 6 6"},
    {"copper coin moneyicon2 price cost 铜", "g O50 50 44 B37 37 26 26 2; g- O50 50 37 O50 50 34"},
    {"goldicon mainmenu_rightbtn3 gold pay money recharge chongzhi ingot 金 元宝 成金",
     "g M4 36 Q10 80 28 82 L72 82 Q90 80 96 36 Q82 54 72 48 L28 48 Q18 54 4 36Z; g+ E50 44 25 20; *+ M14 62 L20 70 L16 72Z"},
    {"bag baggage package 袋 背包",
     "* M34 30 L66 30 Q98 58 88 84 Q84 94 50 94 Q16 94 12 84 Q2 58 34 30Z; *- M26 8 Q38 16 50 8 Q62 16 74 8 L66 30 L34 30Z; "
     "g B28 26 44 9 4; g O50 64 15 B45 59 10 10 1"},
    {"box mainmenu_rightbtn6 chest treasure tanbao copy dungeon 箱 匣",
     "w B8 42 84 48 6; c M8 48 Q8 14 32 14 L68 14 Q92 14 92 48Z; g B6 42 88 9 2; g B20 16 9 72 1; g B71 16 9 72 1; "
     "g B40 36 20 25 4; k O50 47 4.5"},
    {"gift mainmenu_rightbtn2 award welfare give prize sign 礼 奖 礼包",
     "* B14 42 72 50 5; *+ B8 28 84 20 5; g B42 28 16 64 1; g M50 30 Q12 26 24 6 Q42 0 50 30Z M50 30 Q88 26 76 6 Q58 0 50 30Z"},
    {"star mainmenu_rightbtn1 collect achieve honour chengjiu 星 荣誉 功勋", "g S50 53 48 21 5; g+ S50 50 26 12 5"},
    {"fire mainmenu_in_btn9 ui_wuhun_icon flame burn furnace lianyao hot 火 炎 炉 火焰",
     "v M52 0 Q56 24 76 40 Q98 70 72 90 Q50 102 28 90 Q4 70 26 38 Q32 50 40 46 Q34 20 52 0Z; "
     "g M50 40 Q72 62 64 82 Q50 98 36 82 Q28 62 50 40Z; i M50 64 Q60 78 55 87 Q50 91 45 87 Q40 78 50 64Z"},
    {"thunder bolt lightning flash 雷 电 闪", "g M62 0 L14 56 L44 56 L32 100 L86 40 L56 40Z; g+ M62 0 L14 56 L34 50 L54 18Z"},
    {"leaf mainmenu_in_btn8 herb wood farm grass lingmai 草 木 叶",
     "l M10 90 Q-6 18 90 8 Q96 86 24 80Z; l+ M12 88 Q0 24 84 12 L20 80Z; l- M6 98 L4 92 L66 32 L14 96Z"},
    {"wing mainmenu_btn4 mainmenu_in_btn2 fly feather 翅 羽 翼",
     "a M14 70 Q6 30 30 16 Q60 0 96 10 Q92 26 78 30 Q90 34 82 46 Q74 52 64 50 Q74 58 62 66 Q50 70 44 66 Q46 78 32 84Z; "
     "i M16 64 Q10 34 32 22 Q56 8 84 14 Q70 26 50 28 Q66 32 62 40 Q48 46 38 42 Q48 50 40 56 Q28 60 16 64Z"},
    {"rider mainmenu_btn2 mainmenu_in_btn11 horse mount ride 马 骑 坐骑 骏马",
     "w M84 94 Q96 30 60 14 L54 0 L46 14 Q74 50 62 94Z; "
     "c M28 94 Q26 62 46 50 L26 62 Q14 62 10 50 Q22 26 46 14 L52 4 L58 16 Q82 44 72 94Z; k O42 32 4; g M24 34 L34 56 L28 60 L18 42Z"},
    {"pet paw mainmenu_in_btn10 beast 宠 兽 爪 扑",
     "* M50 46 Q80 54 82 78 Q78 96 50 86 Q22 96 18 78 Q20 54 50 46Z; * E14 46 10 13; * E36 22 11 15; * E64 22 11 15; * E86 46 10 13"},
    {"heart love hp lirevan marriage life 心 情 血 回春",
     "v M50 94 Q0 58 4 30 Q10 4 32 6 Q46 8 50 24 Q54 8 68 6 Q90 4 96 30 Q100 58 50 94Z; v+ E26 28 10 8"},
    {"boss mainmenu_rightbtn8 monster demon kill evil 妖 魔 怪",
     "g M22 34 Q2 26 8 2 Q20 16 36 18Z M78 34 Q98 26 92 2 Q80 16 64 18Z; "
     "v M14 44 Q16 12 50 12 Q84 12 86 44 Q88 66 72 74 Q66 96 50 96 Q34 96 28 74 Q12 66 14 44Z; "
     "i M22 40 L46 50 Q42 62 30 58Z M78 40 L54 50 Q58 62 70 58Z; k O36 51 4; k O64 51 4; "
     "i M32 74 L38 90 L44 76 L56 76 L62 90 L68 74 Q50 68 32 74Z"},
    // Activities at the upper edge, and events that open by the clock.
    {"mainmenu_rightbtn4",
     "g M2 62 Q6 92 18 92 L38 92 Q48 92 50 62 Q40 72 26 68 Q12 72 2 62Z M50 62 Q52 92 62 92 L82 92 Q94 92 98 62 Q88 72 74 68 Q60 72 50"
     " 62Z; g+ E26 66 13 10; g+ E74 66 13 10; g M22 20 Q26 56 40 56 L60 56 Q74 56 78 20 Q66 32 50 28 Q34 32 22 20Z; g+ E50 24 15 12"},
    {"zhuangpanicon",
     "g O50 54 44; i O50 54 36; v M50 54 L50 18 Q66 19 76 29Z M50 54 L86 54 Q85 70 76 79Z M50 54 L50 90 Q34 89 24 79Z M50 54 L14 54 "
     "Q15 38 24 29Z; g O50 54 9; j M40 0 L60 0 L50 24Z"},
    {"zhuanpan3", "g G50 50 49 42 12; a- O50 50 36; a+ M36 30 L64 30 L76 45 L50 76 L24 45Z; i M42 30 L58 30 L60 45 L40 45Z"},
    {"washgold", "g O34 46 15; g+ O58 38 17; g O72 50 11; s M2 52 L98 52 Q92 90 50 90 Q8 90 2 52Z; s+ B0 48 100 9 4; i S22 18 13 4 4"},
    {"integralmall", "j M4 24 L96 24 L96 42 Q82 50 96 58 L96 78 L4 78 L4 58 Q18 50 4 42Z; i B22 32 56 38 4; g S50 52 19 8 5"},
    {"doubleelevenicon",
     "g B24 2 5 22 2; g B70 10 5 22 2; v B10 20 33 66 6; v B56 28 33 66 6; g B10 30 33 7 1; g B10 70 33 7 1; g B56 38 33 7 1; g B56 78"
     " 33 7 1"},
    {"consumegifticon", "g O50 28 24 O50 28 16; p M16 30 L84 30 L92 94 L8 94Z; p- M16 30 L84 30 L85 42 L15 42Z; g S50 68 19 8 5"},
    {"crossrechargeicon",
     "s B2 66 32 28 2; c B66 74 32 20 2; v B32 52 36 42 2; g M20 14 Q24 48 38 48 L62 48 Q76 48 80 14 Q66 26 50 22 Q34 26 20 14Z; g+ "
     "E50 18 15 12"},
    {"flower_rank_icon",
     "l B46 50 8 48 3; l M50 84 Q56 58 88 62 Q82 88 50 84Z; v O50 16 15; v O70 31 15; v O62 52 15; v O38 52 15; v O30 31 15; g O50 36 "
     "11"},
    {"yanhua_rank_icon", "p+ S54 44 44 12 10; g+ S54 44 24 8 8; a S18 80 17 5 6; g S86 86 12 4 5"},
    {"sevenday", "i B10 14 80 80 8; v B10 14 80 22 8; g B26 4 9 20 4; g B65 4 9 20 4; v M32 44 L70 44 L70 53 L54 88 L41 88 L57 54 L32 54Z"},
    {"operateactive",
     "w M10 2 L44 28 L40 33 L6 8Z M90 2 L56 28 L60 33 L94 8Z; v M12 44 L88 44 Q98 66 86 86 Q50 102 14 86 Q2 66 12 44Z; i E50 44 38 14;"
     " g O24 66 4; g O41 71 4; g O59 71 4; g O76 66 4"},
    {"ui_onlineicon",
     "i M24 12 L76 12 Q76 40 56 50 Q76 60 76 88 L24 88 Q24 60 44 50 Q24 40 24 12Z; g M34 30 L66 30 L50 48Z M50 62 L72 88 L28 88Z; j "
     "B16 2 68 11 4; j B16 87 68 11 4"},
    {"zhuanxiangicon",
     "p M28 52 L16 98 L36 88 L44 98 L52 58Z M72 52 L84 98 L64 88 L56 98 L48 58Z; g S50 38 38 31 14; p O50 38 23; i S50 39 17 7 5"},
    {"ui_combinedicon", "j O33 50 32 O33 50 20; g O67 50 32 O67 50 20"},
    {"newservergifticon 红包",
     "v B18 4 64 92 7; v- M18 12 Q18 4 26 4 L74 4 Q82 4 82 12 L82 30 Q50 50 18 30Z; g O50 42 13 B46 38 8 8 1; g B34 72 32 6 3"},
    {"ui_invitefriends chaos_invite",
     "e O36 32 20; w M15 34 Q13 8 36 8 Q59 8 57 34 Q46 20 30 22Z; a M2 94 Q4 56 36 56 Q68 56 70 94Z; l M72 26 L84 26 L84 40 L98 40 L98"
     " 52 L84 52 L84 66 L72 66 L72 52 L58 52 L58 40 L72 40Z"},
    {"ui_contactgmicon",
     "s M12 54 Q10 4 50 4 Q90 4 88 54 L79 54 Q80 14 50 14 Q20 14 21 54Z; s M86 70 Q86 94 52 94 L52 87 Q78 87 79 70Z; j B4 46 22 32 8; "
     "j B74 46 22 32 8; v E48 90 11 8"},
    {"ui_moreicon", "g B10 10 36 36 8; i B54 10 36 36 8; i B10 54 36 36 8; j B54 54 36 36 8"},
    {"mainmenu_in_btn3",
     "a+ M46 50 Q4 0 2 40 Q6 64 46 56Z M54 50 Q96 0 98 40 Q94 64 54 56Z; l+ O50 58 24; k O42 56 3.5; k O58 56 3.5; g S50 18 13 5 4"},
    {"caigaobadou",
     "i B8 14 62 80 4; k B18 30 40 5 2; k B18 46 32 5 2; k B18 62 22 5 2; v M88 0 L98 8 L68 58 L57 51Z; k M57 51 L68 58 Q64 78 44 84 "
     "Q46 62 57 51Z"},
    {"hencai",
     "i M20 42 Q2 40 6 26 Q10 16 24 18 Q32 0 54 2 Q72 4 76 18 Q96 18 94 32 Q92 42 78 42Z; g O24 64 14 B20 60 8 8 1; g O52 82 15 B48 78"
     " 8 8 1; g O78 60 13 B74 56 8 8 1"},
    {"ui_zhanchang_icon",
     "s M4 4 L22 8 L78 68 L68 78 L8 22Z; s+ M96 4 L78 8 L22 68 L32 78 L92 22Z; g M58 82 L82 58 L88 64 L64 88Z M42 82 L18 58 L12 64 L36"
     " 88Z; w M74 80 L80 74 L98 92 L92 98Z M26 80 L20 74 L2 92 L8 98Z"},
    {"ui_tanbao_icon", "w B45 12 10 48 3; w B32 0 36 18 7 B40 6 20 6 3; s M28 54 L72 54 Q76 86 50 100 Q24 86 28 54Z", 35},
    {"ui_yichui_icon", "w B45 40 10 58 4; c B14 8 72 40 12; g B24 6 8 44 2; g B68 6 8 44 2; v S50 28 12 5 5", 35},
    {"ui_bangzhan_icon", "w M22 8 L29 6 L62 96 L55 98Z; w M78 8 L71 6 L38 96 L45 98Z; v M24 8 L38 46 L0 44Z; a M76 8 L62 46 L100 44Z"},
    {"ui_starcrafticon", "l M46 96 Q0 86 6 28 Q24 44 22 62 Q28 82 50 86 Q72 82 78 62 Q76 44 94 28 Q100 86 54 96Z; g S50 42 34 15 5"},
    {"ui_leaguewarapplicanticon", "i B16 10 68 84 5; w B34 2 32 16 5; w B30 28 5 54 2; v M35 30 L74 42 L35 58Z"},
    {"crossbossicon",
     "p M20 34 Q0 24 8 0 Q20 16 36 18Z M80 34 Q100 24 92 0 Q80 16 64 18Z; i M14 48 Q14 12 50 12 Q86 12 86 48 Q86 68 70 72 L70 94 L30 "
     "94 L30 72 Q14 68 14 48Z; p- O34 50 11; p- O66 50 11; k M50 60 L56 72 L44 72Z; k B41 80 4 14 1; k B55 80 4 14 1"},
    {"chaosicon", "v O50 26 23; a O25 70 23; l O75 70 23; i S50 55 26 9 6"},

    {"menu", "i B12 18 76 16 8; g B12 42 76 16 8; i B12 66 76 16 8"},
    {"hangup 自动",
     "g O50 50 46 O50 50 36; g M82 22 L98 50 L70 46Z; g M18 78 L2 50 L30 54Z; s M50 20 L58 32 L56 58 L44 58 L42 32Z; w B34 58 32 7 3; w "
     "B46 64 8 16 3"},
    {"exit leave", "w B12 6 52 88 4; k B20 14 36 72 2; l M42 40 L66 40 L66 24 L98 50 L66 76 L66 60 L42 60Z"},
    {"copyshow eye", "i M2 50 Q50 2 98 50 Q50 98 2 50Z; a O50 50 20; k O50 50 9; i O44 43 5"},
    {"copyhide", "i M2 50 Q50 2 98 50 Q50 98 2 50Z; a O50 50 20; k O50 50 9; v M10 82 L20 92 L90 20 L80 10Z"},
    {"map world scene place 图 地",
     "i M6 20 L35 8 L65 20 L94 8 L94 80 L65 92 L35 80 L6 92Z; i- M35 8 L65 20 L65 92 L35 80Z; l M12 62 L30 52 L30 74 L12 82Z; "
     "v M70 24 Q88 24 84 42 L72 60 L60 42 Q56 24 72 24Z; i O72 37 5"},
    {"mail letter post 信 邮", "i B6 20 88 64 6; i- M8 26 L50 62 L92 26 L92 22 L8 22Z; v O50 58 12; v+ S50 58 7 3 5"},
    {"chat talk speaker gm face 聊 喊",
     "i M16 10 L84 10 Q96 10 96 24 L96 58 Q96 72 84 72 L50 72 L26 94 L28 72 L16 72 Q4 72 4 58 L4 24 Q4 10 16 10Z; j O29 42 7; "
     "g O50 42 7; v O71 42 7"},
    {"setup set gear operation option system 设 置", "s G50 50 48 35 8; s- O50 50 25; i O50 50 20; j O50 50 10"},
    {"friend mainmenu_btn9 team people invite player club league bang 友 队 帮",
     "w O68 30 17; a M42 88 Q44 52 68 52 Q94 52 96 88Z; e O36 36 19; w M16 38 Q14 12 36 12 Q58 12 56 38 Q46 24 30 26 Q20 28 16 38Z; "
     "* M4 94 Q6 60 36 60 Q66 60 68 94Z; i M28 60 L36 74 L44 60Z"},
    {"flag copyred copygreen ui_club_icon mainmenu_btn6 war battle zhanchang camp 声望 旗 战",
     "w B16 2 8 96 3; g M24 6 L98 36 L24 70Z; v M24 14 L80 36 L24 61Z; i O42 37 9 O42 37 4; v M24 70 Q44 72 50 92 Q36 80 24 80Z; g O20 4 "
     "7"},
    {"house home temple 家 房 宅",
     "c B20 52 60 38 2; i B26 56 48 32 1; v M0 46 Q30 40 46 10 L54 10 Q70 40 100 46 Q96 60 82 56 L18 56 Q4 60 0 46Z; "
     "g B42 4 16 8 3; w B41 64 18 26 2; g O55 78 2"},
    {"hammer mainmenu_btn3 strength forge tiejiang zhuangpan 锤 强化 锻",
     "w B44 34 12 64 4; s M16 10 L76 10 L92 24 L76 42 L16 42Z; s- B14 8 16 36 3; g B40 36 20 9 3", 30},
    {"crown mainmenu_btn8 vip rank king emperor 王 贵",
     "g M6 26 L30 48 L50 10 L70 48 L94 26 L84 84 L16 84Z; v O50 62 9; j O28 66 6; j O72 66 6; g+ O6 24 6; g+ O50 9 7; g+ O94 24 6; "
     "g- B16 78 68 10 3"},
    {"flower lotus hua child 花 莲",
     "p+ M2 46 Q36 42 50 84 Q12 92 2 46Z M98 46 Q64 42 50 84 Q88 92 98 46Z; "
     "p M18 22 Q50 34 50 86 Q16 72 18 22Z M82 22 Q50 34 50 86 Q84 72 82 22Z; p+ M50 6 Q76 44 50 88 Q24 44 50 6Z; "
     "l M20 82 Q50 70 80 82 Q50 100 20 82Z"},
    {"water drop mana ice mp 水 冰", "a M50 2 Q88 48 84 66 Q80 94 50 94 Q20 94 16 66 Q12 48 50 2Z; a+ M36 46 Q22 66 36 80 Q28 66 36 46Z"},
    {"lantern mainmenu_btn7 festival activity daily spring newyear 灯 节 活动",
     "w B47 0 6 14 2; v E50 48 42 34; v+ E50 48 23 34; v- E50 48 8 34; g B30 12 40 9 3; g B30 76 40 9 3; "
     "g M44 85 L56 85 L60 100 L40 100Z"},
    {"time clock online cd limit 时 钟", "g O50 50 46; i O50 50 36; k B47 24 6 29 3; k B47 47 24 6 3; v O50 50 5"},
    {"arena mainmenu_rightbtn7 cup winner contest starcraft 赛 杯",
     "g O20 32 18 O20 32 11; g O80 32 18 O80 32 11; "
     "g M22 8 L78 8 Q80 50 58 62 L58 74 L74 84 L74 94 L26 94 L26 84 L42 74 L42 62 Q20 50 22 8Z; v S50 34 15 7 5"},
    {"shop mainmenu_rightbtn5 buy mall store market 店 商",
     "c B14 44 72 46 3; i B22 52 56 28 2; v M14 10 L86 10 L98 44 Q86 56 74 44 Q62 56 50 44 Q38 56 26 44 Q14 56 2 44Z; "
     "i M36 10 L50 10 L50 44 Q38 56 26 44Z M64 10 L86 10 L98 44 Q86 56 74 44Z; g O50 68 9 B46 64 8 8 1"},
    {"exp light buff sun shine wake 经验 光", "g S50 50 49 33 12; g+ O50 50 29; i O44 43 9"},
    {"捕蝶网", "w B46 56 8 44 3; g O50 30 29 O50 30 23; i- O50 30 23; i B28 20 44 3 1; i B28 37 44 3 1; i B40 8 3 44 1; i B57 8 3 44 1",
     35},
    {"探囊取物", "c M34 40 L66 40 Q96 66 84 88 Q50 102 16 88 Q4 66 34 40Z; g B30 36 40 9 4; g O50 16 15 B46 12 8 8 1"},
    {"推山掌", "e B26 44 48 50 18; e B26 14 10 44 5; e B39 4 10 50 5; e B52 6 10 50 5; e B64 18 10 44 5; e M30 80 L6 52 L14 44 L36 62Z"},
    {"移位术", "a M4 30 L34 6 L34 21 L86 21 L86 39 L34 39 L34 54Z; v M96 70 L66 46 L66 61 L14 61 L14 79 L66 79 L66 94Z"},
    {"whirl 横扫",
     "s M10 56 Q10 8 58 6 Q88 6 96 34 Q80 22 58 24 Q30 26 10 56Z; s+ M90 44 Q90 92 42 94 Q12 94 4 66 Q20 78 42 76 Q70 74 90 44Z; g O50 50 "
     "11"},
    {"music sound 音", "j M34 14 L94 4 L94 26 L34 36Z; j B34 20 9 62 2; j B85 10 9 62 2; j E27 82 17 12; j E78 72 17 12"},
    {"wind cloud storm sky heaven 风 云 步",
     "i M20 82 Q0 80 4 60 Q8 46 22 48 Q22 20 48 20 Q70 20 74 42 Q98 42 96 64 Q94 82 76 82Z; a M18 74 Q50 64 84 74 Q60 86 18 74Z; "
     "a+ O48 46 11 O48 46 6"},
    {"food peach fruit eat 果 桃 食",
     "l M50 22 Q70 -6 94 8 Q84 30 50 22Z; v+ M50 22 Q78 8 92 38 Q98 74 50 96 Q2 74 8 38 Q22 8 50 22Z; "
     "v M50 22 Q78 8 92 38 Q98 74 50 96 Q76 60 50 22Z"},
    {"key open unlock 钥", "g O50 26 25 O50 26 12; g B44 48 12 50 3; g B54 70 18 9 2; g B54 86 13 9 2", 35},
    {"lock close2 closegrid 锁 定身",
     "s M24 48 L24 32 Q24 6 50 6 Q76 6 76 32 L76 48 L64 48 L64 32 Q64 18 50 18 Q36 18 36 32 L36 48Z; g B14 44 72 48 8; w O50 64 8; "
     "w B46 66 8 16 2"},
    {"tree forest shuicon pine 树",
     "c M42 60 L58 60 L62 98 L38 98Z; "
     "l- M50 10 Q78 8 80 32 Q100 40 92 60 Q84 78 62 70 Q50 80 36 70 Q12 76 8 58 Q2 40 20 32 Q22 10 50 10Z; "
     "l M48 12 Q70 12 70 30 Q88 40 78 54 Q60 62 48 52 Q24 62 18 48 Q14 36 28 32 Q28 14 48 12Z; l+ E42 26 10 7"},
    {"pagoda tower palace 塔",
     "i B26 66 48 32 1; w B42 74 16 24 2; v M4 66 Q24 62 30 50 L70 50 Q76 62 96 66 Q92 76 80 72 L20 72 Q8 76 4 66Z; "
     "i B34 36 32 14 1; v M14 38 Q32 34 44 14 L56 14 Q68 34 86 38 Q82 48 70 44 L30 44 Q18 48 14 38Z; g M46 16 L50 0 L54 16Z; "
     "g O50 84 2"},
    {"plus add 加", "i M40 10 L60 10 L60 40 L90 40 L90 60 L60 60 L60 90 L40 90 L40 60 L10 60 L10 40 L40 40Z"},
    {"cross cancel 叉", "i M24 10 L50 36 L76 10 L90 24 L64 50 L90 76 L76 90 L50 64 L24 90 L10 76 L36 50 L10 24Z"},
    {"tick yes done 勾", "j M8 52 L24 36 L42 54 L78 12 L94 28 L44 88Z"},
    {"swipe_up", "g M50 4 L88 46 L64 46 L64 96 L36 96 L36 46 L12 46Z"},
    {"pointer next jump goto arrow_ 箭头", "g M22 8 L82 50 L22 92 L36 50Z"},
    {"busy wheel taiji 太极 阴阳",
     "i O50 50 46; n M50 4 Q69 4 82.5 17.5 Q96 31 96 50 Q96 69 82.5 82.5 Q69 96 50 96 Q40.5 96 33.7 89.3 Q27 82.5 27 73 Q27 63.5 33.7 56.7 "
     "Q40.5 50 50 50 Q59.5 50 66.3 43.3 Q73 36.5 73 27 Q73 17.5 66.3 10.7 Q59.5 4 50 4Z; n O50 27 7; i O50 73 7"},
    {"fan 扇",
     "* M50 90 L4 38 Q50 -12 96 38Z; *+ M50 90 L18 32 Q34 16 44 14Z; *+ M50 90 L56 14 Q70 18 82 32Z; "
     "i M4 38 Q50 -12 96 38 L88 46 Q50 4 12 46Z; w M43 78 L57 78 L54 98 L46 98Z; g O50 86 4",
     12},
    {"glove gauntlet 护手 护腕 手套",
     "* M30 6 L74 6 L78 50 Q96 54 90 72 L80 74 L76 94 L26 94 L22 50Z; *+ B32 56 10 34 4; *+ B45 56 10 34 4; *+ B58 56 10 34 4; "
     "g B24 40 54 9 2; g B28 4 48 9 3"},
    {"pauldron shoulder 护肩 肩",
     "s M8 74 Q4 22 50 10 Q96 22 92 74 Q72 60 50 62 Q28 60 8 74Z; s+ M16 58 Q18 30 50 20 Q82 30 84 58 Q68 46 50 46 Q32 46 16 58Z; "
     "g M8 74 Q28 58 50 60 Q72 58 92 74 L90 86 Q70 72 50 74 Q30 72 10 86Z; v O50 33 7"},
    {"tooth fang 牙 角 骨",
     "i M30 12 Q60 2 76 14 Q84 60 40 96 Q50 50 30 12Z; i- M58 8 Q70 6 76 14 Q84 60 40 96 Q68 58 58 8Z; c M26 6 Q54 -6 82 12 L78 24 Q54 10 "
     "30 20Z"},
    {"token card 令 牌 卡",
     "w M50 4 L82 20 L82 86 Q50 100 18 86 L18 20Z; * M50 14 L73 26 L73 79 Q50 88 27 79 L27 26Z; g O50 52 14; g+ S50 52 10 4 4; g O50 12 5"},
    {"shell horn 螺 号角",
     "i M10 60 Q14 14 60 10 Q94 12 92 44 Q90 76 52 92 Q24 88 10 60Z; * M24 56 Q30 26 60 24 Q80 26 78 44 Q74 62 52 74 Q34 72 24 56Z; "
     "i O56 46 12; *- O56 46 5"},
    {"镯", "j E50 52 45 38 E50 50 31 24; j+ M12 40 Q24 18 50 17 Q28 24 20 42Z; g B40 72 20 20 4; v O50 82 5"},
    {"护腕", "* M20 14 L80 14 L70 88 L30 88Z; g B16 8 68 14 4; g B26 80 48 12 4; *+ M34 28 L46 28 L46 74 L39 74Z; g O56 50 8", 20},
    {"护符", "v B47 0 6 20 2; * M50 14 L80 32 L80 66 L50 80 L20 66 L20 32Z; g O50 48 16 B45 43 10 10 1; v M43 80 L57 80 L62 100 L38 100Z"},
    {"种子",
     "c M50 44 Q84 50 80 78 Q74 98 50 98 Q26 98 20 78 Q16 50 50 44Z; c+ E38 70 7 12; l B47 24 6 26 2; "
     "l M50 30 Q20 36 12 8 Q44 2 50 30Z; * M50 30 Q80 36 88 8 Q56 2 50 30Z"},
    {"化形卡",
     "g B14 2 72 96 9; * B21 9 58 82 5; i M28 22 L42 36 L58 36 L72 22 L74 56 L50 80 L26 56Z; v M33 48 L46 54 L38 58Z M67 48 L54 54 L62 "
     "58Z"},
    {"觉醒石", "g S50 52 49 26 8; v M50 8 L74 50 L50 94 L26 50Z; v+ M50 8 L50 94 L26 50Z; i S50 50 12 4 4"},
    {"进阶石",
     "j M50 4 L90 26 L90 74 L50 96 L10 74 L10 26Z; j+ M50 4 L90 26 L50 46 L10 26Z; g M50 26 L74 54 L59 54 L59 78 L41 78 L41 54 L26 54Z"},
    {"精炼石",
     "p M36 96 L28 36 L48 2 L68 36 L62 96Z; p+ M36 96 L28 36 L48 2 L49 96Z; a M34 96 L6 62 L10 40 L30 52 L44 96Z; a M64 96 L94 66 L92 44 "
     "L70 56 L56 96Z"},
    {"宝箱",
     "*- B8 42 84 48 6; * M8 48 Q8 14 32 14 L68 14 Q92 14 92 48Z; g B6 42 88 9 2; g B20 16 9 72 1; g B71 16 9 72 1; "
     "g B40 36 20 25 4; k O50 47 4.5"},
    {"weiqi",
     "c B4 4 92 92 6; w B30 10 3 80 1; w B66 10 3 80 1; w B10 30 80 3 1; w B10 66 80 3 1; n O32 32 15; i O68 32 15; i O32 68 15; n O68 68 "
     "15"},
    {"bamboo",
     "l B28 2 16 30 4; l B28 35 16 30 4; l B28 68 16 30 4; j M46 34 Q70 6 96 16 Q76 38 46 34Z; j M46 66 Q74 48 92 70 Q68 80 46 66Z; "
     "j M26 50 Q6 44 2 22 Q24 26 26 50Z"},
    {"mountain", "s M40 88 L70 30 L99 88Z; a M1 88 L38 8 L78 88Z; i M38 8 L54 40 L44 36 L36 46 L31 35 L24 38Z"},
    {"ore metal 矿 铁矿石",
     "s M14 78 L24 40 L48 18 L78 30 L92 66 L78 88 L28 92Z; s+ M24 40 L48 18 L56 46 L34 58Z; g M56 56 L70 48 L78 62 L66 72Z; "
     "g M34 70 L44 64 L50 76 L38 84Z; g+ O62 38 5"},
};

// Hands out a view of the table, not a copy. The rows and their texts last as long as the program,
// so a caller may hold a pointer to a row, as emblem does with the one from bestMatch. The table
// must not be empty, since bestMatch reads the words of its best row without asking whether there
// is one, and it needs at least 24 rows for the choice by hash. A special row may stand late: 宝箱
// is a longer word than the 宝 of the gem or the 箱 of the box, so it wins over both.
std::span<const Emblem> emblems() { return list; }

}  // namespace art
