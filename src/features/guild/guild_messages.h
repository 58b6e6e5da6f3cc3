#pragma once

void registerGuildMessages();  // handles all messages about the guild except the result of a boss fight
