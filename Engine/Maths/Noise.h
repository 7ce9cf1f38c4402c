// Noise.h
#pragma once

// Soft hills without a pattern: about 0 to 1, 0.5 where both numbers are whole. The same place always has the same height.
float PerlinNoise(float x, float y);
