// MapPieceInputHandler.h
// A piece of the treasure's map that the player has just found. It flies into the middle of the screen, where the
// pieces found before join it, and all of them into the book of adventures. Nobody has to touch it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Menu/Popups/PopupHolds.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class MapPieceInputHandler : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return -100; }
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Update() override;

private:
    static const ComponentClass<MapPieceInputHandler> registered;

    enum class Stage { kFlyToMiddle, kOthersAppear, kJoin, kPulse, kFlyIntoBook, kDone };

    void Show();                                            // what the stage looks like now
    void EndStage();
    bool HasOthers() const { return mMapPieceIndex > 0; }
    Transform& Piece(int index) const;
    Vector3 OthersStart() const;
    Vector3 BookPosition() const;
    void SetScale(float scale) { transform()->setLocalScale(Vector3::one() * scale); }
    void Collect();

    std::vector<Ref<SceneObject>> mMapPieces;               // set in the template, in the order in which they are found
    std::vector<Vector3> mDefaultPiecePositions;
    int mMapPieceIndex = 0;
    Vector3 mStartPosition;                                 // on the interface
    Vector3 mTargetPosition;
    bool startPositionIsScreenPosition = false;
    float mTimer = 0;                                       // seconds of the stage
    float startScale = 0;
    float targetScale = 0;
    Stage mStage = Stage::kDone;
    PopupHolds mHolds;                                      // nothing is told across it
};
