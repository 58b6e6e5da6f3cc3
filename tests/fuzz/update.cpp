// Fuzz tests for the files that the client reads before the login.
#include "boot/update_list.h"
#include "core/game_config.h"
#include "core/global_data.h"
#include "tests/fuzz/fuzz.h"

static Fuzz updateLists("update lists", {"h1.2,h1.3\r\nc539\nv540,v542\na1,a2", "-1###https://a.example.com/\r\n20000###b"},
                        [](std::string_view bytes) {
                          // Both parsers get the same input: the list is parsed first and then
                          // filtered against fixed numbers, while updateAddresses reads the raw
                          // bytes itself.
                          newerPackets(readUpdateList(bytes), 56, 538, 0);
                          updateAddresses(bytes, 21);
                        });

static Fuzz gameConfig("game config",
                       {R"({"host":"a","servers":[{"server_id":"1","ip":"b","port":1}],"channels":{"0":{"host":"c","sources":"d"}}})"},
                       [](std::string_view bytes) {
                         // globalData outlives a call, so it is emptied first to make the result
                         // depend on these bytes alone, and again for whatever runs next.
                         globalData = {};
                         readConfig(bytes);
                         globalData = {};
                       });
