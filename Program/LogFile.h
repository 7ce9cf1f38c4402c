// LogFile.h
// Everything that the game has to say goes into a file beside the saves; those of the last few starts are kept. The terminal
// shows only what a player should know.
#pragma once

#include <string>

namespace LogFile
{
void Begin();                               // before the engine starts
std::string Folder();
}
