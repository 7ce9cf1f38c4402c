// GemsModul.h
// A module that is a button with a few words.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridModule.h"

class GemsModul : public FlexGridModule
{
protected:
    void InitModule() override;
    virtual void OnClicked() = 0;                       // only while the dialog is open

    static const ComponentClass<GemsModul> registered;

private:
    Vector2 buttonSize = { 1, 0.3f };                   // set in the template, like the next ones
    std::string buttonText;                             // a key
    Color buttonColor;
    Ref<Material> buttonMaterial;                       // of the text
    float roomAtRight = 0;                              // that the text leaves free
};
