// MaterialReader.h
#pragma once

#include "Engine/Assets/DataReader.h"

// Fills a material from a record with the help of DataReader; the material is held by reference
// and must outlive the reader.
class Material;

class MaterialReader : public DataReader
{
public:
    explicit MaterialReader(Material& material) : mMaterial(material) {}
    void Read(const PlacedData& record);

private:
    void ReadMember(const std::string& name, const PlacedData& value);
    void ReadValue(int property, const PlacedData& value);
    Texture* ReadTexture(const PlacedData& value);

    Material& mMaterial;
};
