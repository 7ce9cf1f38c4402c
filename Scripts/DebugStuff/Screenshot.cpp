/*
 * Draws the game's camera into a texture and writes that as a PNG file. Created settles the size,
 * AfterUpdate watches the keys and puts the work off to the end of the frame, and Take draws,
 * saves and destroys the texture. GetScreenshotName makes the folder, so it has to run before the
 * file is written.
 */
#include "Scripts/DebugStuff/Screenshot.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/Helper.h"

#include <filesystem>
#include <langinfo.h>
#include <locale.h>

const ComponentClass<Screenshot> Screenshot::registered = ComponentClass<Screenshot>("Screenshot")
    .Field("fileLocation", &Screenshot::fileLocation)
    .Field("screenshotName", &Screenshot::screenshotName)
    .Field("deviceResolution", &Screenshot::deviceResolution)
    .Field("resWidth", &Screenshot::resWidth)
    .Field("resHeight", &Screenshot::resHeight)
    .Field("keyToTakeScreenshot", &Screenshot::keyToTakeScreenshot);

void Screenshot::Created()
{
    if (!deviceResolution)
        return;
    resWidth = Screen::Width();
    resHeight = Screen::Height();
}

void Screenshot::AfterUpdate()
{
    Camera* camera = Camera::Game();
    // The camera may be gone by the end of the frame, so a Ref is kept and tested again.
    if (camera && camera->enabled() && (Input::KeyDown(keyToTakeScreenshot) || Input::KeyDown(KeyCode::kMenu)))
        Helper::CallAtEndOfFrame([this, game = Ref<Camera>(camera)] { game ? Take(*game) : void(); }, *this);
}

void Screenshot::Take(Camera& camera) const
{
    auto* target = new Texture(resWidth, resHeight);
    camera.RenderTo(*target);
    const std::string path = GetScreenshotName();
    if (Files::Write(path, target->Read().ToPng()))
        Extensions::Log(*this, false, "Saved Screenshot: {0}", path);
    Destroy(target);
}

std::string Screenshot::GetFilepath() { return Files::InternalFolder(); }

// In the language of the device: "Dec", "Dez".
static std::string ShortNameOfMonth(int month)
{
    const locale_t device = newlocale(LC_TIME_MASK, "", nullptr);
    // Without a locale the month becomes a number, such as "12".
    if (!device)
        return Date(1, month, 1).Format("MM");
    // The name is copied before freelocale, which may invalidate the text. December is ABMON_1 +
    // 11.
    const std::string name = nl_langinfo_l(ABMON_1 + month - 1, device);
    freelocale(device);
    return name;
}

std::string Screenshot::GetScreenshotName() const
{
    const Date now = Date::Now();
    const std::string day = ShortNameOfMonth(now.month()) + now.Format("_dd");
    const std::filesystem::path place = GetFilepath() + "/../" + fileLocation + "/" + day + "/";
    // Resolves the ".." in the text alone: "/games/Data/../Screenshots/Dec_24/" becomes
    // "/games/Screenshots/Dec_24/". The slash at the end stays, and the file name relies on it.
    const std::string folder = place.lexically_normal();
    Files::MakeFolder(folder);
    return folder + screenshotName + "_" + now.Format("HH-mm-ss") + ".png";
}
