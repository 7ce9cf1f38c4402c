// CloudSpriteController.h
// Chooses one of the pictures that fit a cloud's size.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Clouds/CloudSpriteProvider.h"

namespace Cloud
{
class CloudSpriteController : public Behaviour
{
public:
    void ChangeCloudSize(SizeCategory newSize);             // another picture only for another category
    void UpdateSprite();
    void SetSprite(Sprite* sprite);

protected:
    void Start() override { UpdateSprite(); }

private:
    static const ComponentClass<CloudSpriteController> registered;

    Sprite* ChooseSprite() const;

    CloudSpriteProvider::FrameType mFrameType = CloudSpriteProvider::FrameType::kNormal;
    SizeCategory mCloudSize = SizeCategory::kSmall;
};
}
