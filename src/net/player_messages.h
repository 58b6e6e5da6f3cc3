/*
 * Declares one registration function, which takes no arguments and returns nothing.
 */
#pragma once

void registerPlayerMessages();
