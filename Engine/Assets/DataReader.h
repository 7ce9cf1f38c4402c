// DataReader.h
// Reads fields and knows where it is, so that every problem names its place.
#pragma once

#include "Engine/Assets/PlacedData.h"
#include "Engine/Core/FieldTypes.h"

class DataReader : public FieldReader
{
public:
    void Fail(const std::string& problem) override;
    void Enter(const std::string& step) override { mSteps.push_back(step); }
    void Leave() override { mSteps.pop_back(); }
    EngineObject* Resolve(const std::string& text, const Wanted& wanted) override;

    template <class T> void Read(T& value, const PlacedData& stated)
    {
        mPlace = stated.place;
        FieldTypes::Value<T>::Read(value, *stated.data, *this);
    }
    // One field of a component or a data asset.
    void ReadField(EngineObject& target, const std::string& name, const PlacedData& stated);

protected:
    // A path to another object of the same scene or template.
    virtual EngineObject* ResolveInTree(const std::string& path, const Wanted& wanted);

private:
    std::string mPlace;
    std::vector<std::string> mSteps;
};
