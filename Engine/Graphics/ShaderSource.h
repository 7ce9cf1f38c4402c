// ShaderSource.h
// The source of all shaders; each kind switches on the parts it needs.
#pragma once

namespace ShaderSource
{
extern const char* const kVertex;
extern const char* const kFragment;
}
