/*
 * Declares the function for the server's messages about companions.
 */
#pragma once

void registerCompanionMessages();
