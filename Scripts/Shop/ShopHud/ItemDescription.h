// ItemDescription.h
// What a long press in the shop tells about a tab or an item: a speech bubble of the chest with a name and a text.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class SceneObject;

class ItemDescription : public Behaviour
{
public:
    std::string headline;
    std::string description;
    int layer = 0;

    void OnLongPress();
    void OnLongPressEnded() { mItemDescriptionVisible = false; }        // it stays until it could be read
    void CreateItemDescription();
    void Remove();                                      // for another one

protected:
    virtual std::string GetDescription() { return description; }
    virtual std::string GetName() { return headline; }
    void Update() override;
    void Disabled() override;

    float mDescriptionMinTimer = 0;                     // real seconds for which it stays at least

private:
    static const ComponentClass<ItemDescription> registered;

    void Build(const std::string& name, const std::string& text);

    Ref<SceneObject> mItemDescription;
    bool mItemDescriptionVisible = false;               // the press goes on
    float mShown = 0;                                   // 0..1
};
