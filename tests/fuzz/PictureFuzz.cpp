// Feeds the picture reader with anything. What it takes for a picture can be written and read again.
#include "engine/data/Picture.h"
#include "tests/fuzz/Fuzz.h"

using namespace engine;

static const Reader s_Picture("Picture",
                              [](std::string_view bytes)
                              {
                                  try
                                  {
                                      const Picture picture = DecodePicture(bytes);
                                      // Larger ones only cost time.
                                      if (picture.m_Pixels.size() < 10000 && DecodePicture(EncodePng(picture)).m_Pixels != picture.m_Pixels)
                                          __builtin_trap();
                                  }
                                  catch (const PictureError&)
                                  {
                                  }
                              });
