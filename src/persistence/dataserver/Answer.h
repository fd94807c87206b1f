#pragma once

#include "core/json/JSONFile.h"

namespace game
{
// The document that an answer of the data server stands for, empty without one. With {":changes": true} it says only what is to be
// other than in the packaged document, so that the server takes nothing away from a version that knows more:
//
//     {":changes": true, "MaxNumberOfSaves": 8, "Apps+": ["NEW"], "Locations": {"MainMenu": null}}
//
// changes one value, adds to a list, and takes a member out of a table.
JSONFile ReadAnswer(const std::string& key, std::string_view answer);
}
