/*
 * Keeps the list of topic kinds in a function-local static, so static initialisers in other source
 * files can add to it in whatever order they run.
 */
#include "sandbox/topic.h"

#include "sandbox/world.h"

namespace sandbox {

Topic::Topic(World& theWorld) : world(theWorld), requests_(theWorld.requests) {}

std::map<std::string, TopicKind>& TopicKind::listed() {
  static std::map<std::string, TopicKind> all;
  return all;
}

}  // namespace sandbox
