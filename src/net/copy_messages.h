/*
 * Declares the call that subscribes to the server's dungeon messages.
 */
#pragma once

void registerCopyMessages();
