/*
 * Declares the function that connects the shop messages to their handlers.
 */
#pragma once

void registerShopMessages();
