#pragma once

#include <memory>
#include <string>

namespace engine
{
// The values in the text of a template, scene or asset, as Source reads them. It is JSON; comments are allowed, and equal keys
// in one place are not. Throws std::invalid_argument that says what is wrong and where.
std::shared_ptr<const void> ParseText(const std::string& text);
}
