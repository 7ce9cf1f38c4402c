// DebugOutput.h
// Counts the frames of the last second in the lower right corner. Hidden until somebody asks for it.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class Font;
class Material;
class TextBox;

class DebugOutput : public Behaviour
{
public:
    void ToggleDisplay();
    Routine UpdateGUI();

protected:
    void Start() override;

private:
    static const ComponentClass<DebugOutput> registered;

    Ref<Material> textMaterial;                 // set in the scene
    Ref<TextBox> mFpsText;
    std::vector<float> frames;                  // when they were drawn, in real seconds; of the last second only
};
