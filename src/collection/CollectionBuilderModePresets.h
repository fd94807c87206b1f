#pragma once

#include "collection/showcases/CollectionBuilderModePresets.h"
