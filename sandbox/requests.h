#pragma once
// Request dispatch: a handler gets a Session before the client has entered the world, and a Player afterwards.
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <string_view>
#include <type_traits>

#include "engine/base/bytes.h"
#include "protocol/message_type.h"

namespace sandbox {

template <class Sender>
class Requests {
 public:
  enum class Outcome { answered, unknown, broken };

  template <class Record>
  void on(ClientMessage<Record> type, std::type_identity_t<std::function<void(Sender&, const Record&)>> handler) {
    add(type, [handler = std::move(handler)](Sender* sender, ByteReader& in) {
      Record record{};
      record.fields(in);
      if (in.hasFailed() || in.bytesLeft()) return Outcome::broken;
      if (sender) handler(*sender, record);
      return Outcome::answered;
    });
  }
  void on(ClientMessage<NoFields> type, std::function<void(Sender&)> handler) {
    on(type, [handler = std::move(handler)](Sender& sender, const NoFields&) { handler(sender); });
  }
  Outcome handle(int type, std::string_view body, Sender& sender) const { return read(type, ByteReader(body), &sender); }
  Outcome check(int type, ByteReader body) const { return read(type, body, nullptr); }  // only whether the body has the right form

 private:
  using Handler = std::function<Outcome(Sender*, ByteReader&)>;  // without a sender, the request is only read
  Outcome read(int type, ByteReader body, Sender* sender) const {
    auto found = handlers_.find(type);
    return found == handlers_.end() ? Outcome::unknown : found->second(sender, body);
  }
  void add(int type, Handler handler) {
    bool isNew = handlers_.emplace(type, std::move(handler)).second;
    if (isNew) return;
    std::fprintf(stderr, "Two handlers answer %s.\n", messageName(type).c_str());
    std::abort();
  }
  std::map<int, Handler> handlers_;
};

}  // namespace sandbox
