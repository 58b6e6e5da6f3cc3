#pragma once
// Request dispatch: a handler gets a Session before the client has entered the world, and a Player afterwards.
#include <functional>
#include <map>
#include <string_view>

#include "engine/base/bytes.h"

namespace sandbox {

template <class Who>
class Requests {
 public:
  enum class Outcome { answered, unknown, broken };

  template <class Record>
  void on(int type, std::function<void(Who&, const Record&)> handler) {
    all_[type] = [handler = std::move(handler)](Who& who, ByteReader& in) {
      Record record{};
      record.fields(in);
      if (in.failed() || in.left()) return Outcome::broken;
      handler(who, record);
      return Outcome::answered;
    };
  }
  void on(int type, std::function<void(Who&)> handler) {
    all_[type] = [handler = std::move(handler)](Who& who, ByteReader& in) {
      if (in.left()) return Outcome::broken;
      handler(who);
      return Outcome::answered;
    };
  }
  Outcome take(int type, std::string_view body, Who& who) const {
    auto found = all_.find(type);
    if (found == all_.end()) return Outcome::unknown;
    ByteReader in(body);
    return found->second(who, in);
  }

 private:
  std::map<int, std::function<Outcome(Who&, ByteReader&)>> all_;
};

}  // namespace sandbox
