// Yaml.h
// Data written as YAML.
#pragma once

#include "Engine/Files/Data.h"

// A type before a record ("!Cloud") becomes its "class". Throws DataError with the name and the place.
Data ParseYaml(const std::string& text, const std::string& name);
