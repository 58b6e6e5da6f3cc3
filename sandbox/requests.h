#pragma once
// Request dispatch: a handler gets a Session before the client has entered the world, and a Player afterwards.
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <string_view>

#include "engine/base/bytes.h"
#include "protocol/message_type.h"

namespace sandbox {

template <class Who>
class Requests {
 public:
  enum class Outcome { answered, unknown, broken };

  template <class Record>
  void on(int type, std::function<void(Who&, const Record&)> handler) {
    add(type, [handler = std::move(handler)](Who& who, ByteReader& in) {
      Record record{};
      record.fields(in);
      if (in.failed() || in.left()) return Outcome::broken;
      handler(who, record);
      return Outcome::answered;
    });
  }
  void on(int type, std::function<void(Who&)> handler) {
    add(type, [handler = std::move(handler)](Who& who, ByteReader& in) {
      if (in.left()) return Outcome::broken;
      handler(who);
      return Outcome::answered;
    });
  }
  Outcome take(int type, std::string_view body, Who& who) const {
    auto found = all_.find(type);
    if (found == all_.end()) return Outcome::unknown;
    ByteReader in(body);
    return found->second(who, in);
  }

 private:
  using Handler = std::function<Outcome(Who&, ByteReader&)>;
  void add(int type, Handler handler) {
    if (all_.emplace(type, std::move(handler)).second) return;
    std::fprintf(stderr, "Two handlers answer %s.\n", messageName(type).c_str());
    std::abort();
  }
  std::map<int, Handler> all_;
};

}  // namespace sandbox
