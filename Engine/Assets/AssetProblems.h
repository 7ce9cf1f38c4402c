// AssetProblems.h
// What is wrong in the data: logged, and collected for whoever checks all of it.
#pragma once

#include <string>

namespace AssetProblems
{
// 'place' is the file and the path inside it. Said once, however often the data is read.
void Report(const std::string& place, const std::string& problem);
}
