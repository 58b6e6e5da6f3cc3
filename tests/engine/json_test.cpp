#include "engine/base/json.h"

#include <gtest/gtest.h>

TEST(Json, KeepsTheKindOfAValue) {
  Json json = Json::parse(R"({"text":"12","number":12,"half":0.5,"flag":true,"nothing":null,"big":9223372036854775807,"huge":1e300})");
  EXPECT_TRUE(json["text"].isText());
  EXPECT_TRUE(json["number"].isNumber());
  EXPECT_EQ(json["text"].asInt(), 12);
  EXPECT_EQ(json["number"].asText(), "12");
  EXPECT_EQ(json["half"].asNumber(), 0.5);
  EXPECT_TRUE(json["flag"].asFlag());
  EXPECT_FALSE(json["nothing"]);
  EXPECT_EQ(json["big"].asInt(), INT64_MAX);
  EXPECT_EQ(json["huge"].asInt(3), 3);
  EXPECT_EQ(json["missing"]["deeper"][4].asText("otherwise"), "otherwise");
  EXPECT_EQ(json.keys(), (std::vector<std::string>{"big", "flag", "half", "huge", "nothing", "number", "text"}));
  EXPECT_EQ(Json::parse(json.dump()).dump(), json.dump());
}

TEST(Json, InvalidTextIsRefused) {
  for (const char* bad : {"", "{", "{\"a\":1}x", "[1,]", "\"\xFF\"", "NaN"}) EXPECT_FALSE(Json::parse(bad)) << bad;
  EXPECT_FALSE(Json::parse(std::string(100000, '[')));  // functions that walk the tree would overflow the stack
  EXPECT_EQ(Json::parse(R"({"a":1,"a":2})")["a"].asInt(), 2);
}

TEST(Json, ACopyKeepsItsValueWhenTheOtherChanges) {
  Json object = Json::object().set("a", Json::of(1));
  Json copy = object;
  object.set("a", Json::of("x")).set("self", object);
  EXPECT_EQ(copy.dump(), R"({"a":1})");
  EXPECT_EQ(object.dump(), R"({"a":"x","self":{"a":"x"}})");
  EXPECT_EQ(Json::list().push(Json::of(true)).push({}).dump(), "[true,null]");
}
