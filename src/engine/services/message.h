#pragma once
// A message is a number that knows its record, so that no other record can be sent or read with it:
//
//   inline constexpr Message<PriceRequest, Price> PRICE{30};
//   socket.send(PRICE, {itemId});
//   socket.on(PRICE, [](Price& price) { ... });
//
// Client and server may use the same number for different records. A function or a table that needs only one of the two directions takes a
// ClientMessage or a ServerMessage.

// In place of a record:
struct NotSent;  // nobody sends this message in this direction
struct NoFields {
  void fields(auto&) {}
};
struct Unread {  // the client reacts to the message, but does not read what some servers send with it
  void fields(auto&) {}
};

template <class Record>
struct ClientMessage {
  int number = 0;
  constexpr ClientMessage() = default;
  explicit constexpr ClientMessage(int theNumber) : number(theNumber) {}
  constexpr operator int() const { return number; }
};
template <class Record>
struct ServerMessage {
  int number = 0;
  constexpr ServerMessage() = default;
  explicit constexpr ServerMessage(int theNumber) : number(theNumber) {}
  constexpr operator int() const { return number; }
};

template <class FromClient, class FromServer>
struct Message : ClientMessage<FromClient>, ServerMessage<FromServer> {
  constexpr Message() = default;
  explicit constexpr Message(int number) : ClientMessage<FromClient>(number), ServerMessage<FromServer>(number) {}
  constexpr operator int() const { return ClientMessage<FromClient>::number; }
};
