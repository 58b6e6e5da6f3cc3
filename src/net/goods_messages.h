/*
 * Declares the call that subscribes to goods and money messages.
 */
#pragma once

void registerGoodsMessages();
