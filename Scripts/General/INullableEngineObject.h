// INullableEngineObject.h
// Marks interfaces that only components have: a reference to one may outlive the component, so keep
// it as a Ref and it tests empty then.
#pragma once

class INullableEngineObject
{
public:
    virtual ~INullableEngineObject() = default;
};
