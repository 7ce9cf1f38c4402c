// GamePadHints.h
// Tells what the pad's buttons do with what it holds or points at: below the pause button a row for each, with the
// pictures of the buttons as they are on the player's own pad. Whoever plays without one sees nothing.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/Interact/ButtonCombination.h"

class Material;
class Sprite;

class GamePadHints : public Behaviour
{
public:
    NAMED_ENUM(deviceTypesGamePad,
        kSamsung = 0,
        kPlaystation = 1,
        kXbox = 2,
        kDefault = 3,                                   // nobody knows what is written on it: the pictures show the places
    );
    enum class inputTypesGamePad
    {
        kButtonA = 0,
        kButtonB = 1,
        kButtonX = 2,
        kButtonY = 3,
        kButtonLeftShoulderUpper = 4,
        kButtonRightShoulderUpper = 5,
        kDPad = 6,                                      // the stick
    };
    struct DeviceTypesToInputSprites
    {
        deviceTypesGamePad deviceType = deviceTypesGamePad::kDefault;
        std::vector<Ref<Sprite>> inputSprites;          // in the order of inputTypesGamePad
    };

    void SetHints(const std::vector<ButtonCombination>& combinations);      // and no others any more
    // What to leave free for them on the interface. The rows come and go with what the pad points at, so nobody should
    // move with them: this grows with the rows, until the pad is laid aside.
    Rect GetArea() const;
    Sprite* GetSpriteForButton(GamePadButton button) const;                 // none for those that do nothing
    static deviceTypesGamePad GetDeviceTypeForGamepad();                    // of the pad that is connected
    void CreatePlus(SceneObject& parent, float x) const;                    // between buttons to press together

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<GamePadHints> registered;

    void DisplayGamePadHint(int row, const ButtonCombination& combination);
    float CreateSpriteCarrier(SceneObject& row, const std::vector<GamePadButton>& buttons) const;      // answers where it ends
    void CreateText(SceneObject& parent, const std::string& text, float x, bool centred) const;
    Vector3 GetHintPositions() const;

    std::vector<DeviceTypesToInputSprites> spriteDatabase;      // set in the scene
    Ref<Material> textMaterial;
    Ref<Material> textShadowMaterial;
    std::vector<ButtonCombination> mShown;
    deviceTypesGamePad mShownFor = deviceTypesGamePad::kDefault;
    Ref<SceneObject> mRows;
    Vector2 mLargest;                                           // size of the rows so far
};
