#pragma once

// The storage keys of the start-up code. No SDK may write them, except UNCONFIRMED_PAYMENT.
namespace StorageKey {
inline constexpr const char* PACKET_DOWNLOAD = "PACKET_DOWNLOAD";          // an update packet that is downloaded but not yet unpacked
inline constexpr const char* EXT_PACKET_DOWNLOAD = "EXT_PACKET_DOWNLOAD";  // a pack of pictures that is downloaded but not yet unpacked
inline constexpr const char* ADDITIONVERSION = "ADDITIONVERSION";  // version of the installed extra update for a few distribution channels
inline constexpr const char* FETCHED_AGAIN = "FETCHED_AGAIN";      // version that was downloaded again because a file was broken
inline constexpr const char* UNCONFIRMED_PAYMENT = "appStorePayData";  // address that confirms a payment; used again at the next login
}  // namespace StorageKey
