// AdventureDisplay.h
// The book of adventures beside the experience bar. A tap opens it: the pictures that the player has found, and what the
// story asks for at present. It is there once the player has bought it, and makes room for dialogs and the menu.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Menu/Popups/PopupAdventure.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <functional>
#include <string>
#include <vector>

template <class T> class RecordClass;

class AdventureDisplay : public Behaviour, public ISavegameSerializeable
{
public:
    struct AdventurePicture
    {
        std::string spriteName;
        std::string description;                            // a key
        int level = 0;                                      // the overview of levels shows it there
        static const RecordClass<AdventurePicture> record;
    };

    // ---- pictures and pieces of the map. Pictures are found in their order
    const AdventurePicture* GetAdventurePicture(int index) const;           // none: there is no such picture
    std::string GetAdventurePictureSpriteName(int index) const;
    std::string GetAdventurePictureDescription(int index) const;
    std::vector<int> GetAdventurePicturesForLevel(int level) const;
    void UnlockAdventurePicture(int newCount);              // and shows it; nothing when there are as many already
    int adventurePicturesFound() const { return _adventurePicturesFound; }
    void setAdventurePicturesFound(int count);
    int mapPiecesFound() const { return _mapPiecesFound; }
    void setMapPiecesFound(int count) { _mapPiecesFound = std::max(count, 0); }
    void AddMapPiece() { _mapPiecesFound++; }

    // ---- the dialog
    // From its last page on when the index is -1.
    void ShowPopup(std::function<void()> confirmCallback, PopupAdventure::ShowType showType, int startIndex);

    // ---- the button
    bool BookOwned() const { return _bookOwned; }
    void SetBookOwned(bool owned) { _bookOwned = owned; }
    void ShowBook();                                        // the player has bought it
    SceneObject* GetBook() const { return mInstance; }
    SceneObject* GetDisplayPrefab() const { return displayPrefab; }
    Vector3 GetPositionVisible() const { return mPositionVisible; }
    bool IsBehindShop() const;                              // while that is open, on screens that aren't wide; or as soon as it comes back
    void DisableAdventureDisplay();                         // each is one request, and ends with its own Enable
    void EnableAdventureDisplay();

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<AdventureDisplay> registered;

    void BlockInput(bool block) const;
    void UpdateTargetPosition();
    void OnClicked() { ShowPopup({}, PopupAdventure::ShowType::kShowAll, -1); }
    void ShowTongue() const;                                // there's nothing on its pages yet
    Routine UpdateVisibility();
    Routine UpdateAnimations();

    Ref<SceneObject> displayPrefab;                         // set in the scene, as the pictures
    std::vector<AdventurePicture> mAdventurePictures;

    Ref<SceneObject> mInstance;
    Vector3 mPositionVisible;
    Vector3 mPositionHidden;
    RoutineHandle mMoveAction;
    int mHideCounter = 0;
    bool mGivesWay = false;                                 // to the shop
    int _adventurePicturesFound = 0;
    int _mapPiecesFound = 0;
    bool _bookOwned = false;
};
