// Screenshot.h
// A key press saves what the game's camera sees, without the interface, into a folder of that day.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Platform/Input.h"

#include <string>

class Camera;

class Screenshot : public Behaviour
{
public:
    static std::string GetFilepath();           // the data folder; the pictures lie beside it
    std::string GetScreenshotName() const;      // of the next picture; makes its folder

protected:
    void Created() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<Screenshot> registered;
    void Take(Camera& camera) const;

    // Set in the scene.
    std::string fileLocation = "Screenshots";
    std::string screenshotName = "screenshot";
    bool deviceResolution = true;               // as large as the screen
    int resWidth = 1920;
    int resHeight = 1080;
    KeyCode keyToTakeScreenshot = KeyCode::kF1; // the menu key does it too
};
