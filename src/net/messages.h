#pragma once
// Each function handles the server's messages about one thing that several features need. Messages about a single feature are handled in
// the feature's folder.

class Game;

void registerSystemMessages();          // the server's clock, and texts that it shows to the player
void registerPlayerMessages();          // the hero: experience, values, VIP level, titles and skills
void registerGoodsMessages();           // items and money
void registerTaskMessages(Game& game);  // tasks, and the daily chains of tasks
void registerSocialMessages();          // friends and teams
void registerCopyMessages();            // entering, leaving and winning any dungeon
void registerActivityMessages();        // which timed events and offers are open, and the rankings of events
