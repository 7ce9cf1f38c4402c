/*
 * Turns the sails by the current wind force: at speed 30 and a wind of 2 they make 60 degrees a
 * second, and a negative wind turns them back.
 */
#include "Scripts/World/Windmill.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"

const ComponentClass<Windmill> Windmill::registered = ComponentClass<Windmill>("Windmill")
    .Field("mCloudMaster", &Windmill::mCloudMaster)
    .Field("speed", &Windmill::speed);

void Windmill::Update()
{
    const Cloud::CloudMaster* sky = mCloudMaster ? mCloudMaster.get() : GlobalGameObjects::CloudMaster();
    if (sky)
        transform()->Rotate(Vector3::forward(), speed * sky->windForce * Time::DeltaTime());
}
