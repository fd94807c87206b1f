// Feeds the XML reader with anything. What it has read can be written, and then reads as the same.
#include "engine/data/Xml.h"
#include "tests/fuzz/Fuzz.h"

using namespace engine;

static const Reader s_Xml("Xml",
                          [](std::string_view bytes)
                          {
                              try
                              {
                                  const std::string text = ReadXml(bytes).Outer();
                                  if (ReadXml(text).Outer() != text)
                                      __builtin_trap();
                              }
                              catch (const XmlError&)
                              {
                              }
                          });
