#include "Scripts/Camera/CameraController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Config.h"

const ComponentClass<CameraController> CameraController::registered = ComponentClass<CameraController>("CameraController");

void CameraController::HideAdBanner(bool hide) { Config::HideAds(hide); }
