// LookupTextureManager.h
// Prepares the materials that lay pictures of a sheet over the ground, and knows where each picture is found.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <unordered_map>

class LookupTextureData;
class Material;

class LookupTextureManager : public Behaviour
{
public:
    static LookupTextureManager* GetInstance();             // the scene's
    static void Reset();

    void InitializeMaterial(Material* material, const std::string& objectName);             // by the sheet's name
    Vector2 GetUv(const std::string& objectName, const std::string& spriteName) const;     // zero and a warning when missing

protected:
    void AppFocus(bool focused) override;

private:
    void Setup(Material& material, const std::string& objectName) const;
    static const ComponentClass<LookupTextureManager> registered;
    static Ref<LookupTextureManager> mInstance;

    std::vector<Ref<LookupTextureData>> mLookupTextureData;
    std::unordered_map<Ref<Material>, std::string> mInitializedMaterials;
};
