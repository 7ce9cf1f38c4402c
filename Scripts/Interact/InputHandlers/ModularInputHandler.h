// ModularInputHandler.h
// The handler of most objects: it passes every press on to the modules of its object, the highest priority first.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Event.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

// Plays three parts: a handler that can claim inputs, the dispatcher at which modules sign on and
// off, and a receiver of the back button while a pad holds it. It refers to its modules through
// Ref and adds the block and the gesture mode to what the base keeps.
class ModularInputHandler : public InputHandler, public IInputModuleDispatcher, public IBackButtonReceiver
{
public:
    // Which gesture owns the object. Modules set it to tell each other.
    enum class InputMode
    {
        kModeNone = 0,
        kModeSheepMove = 1,
        kModeSheepRoll = 2,
        kModeSheepThrow = 3,
        kModeSheepToy = 4,
    };
    // A plain field that nothing here guards: a module has to look at it before it sets its own
    // mode. Deactivating the object clears it as well.
    InputMode inputMode = InputMode::kModeNone;         // none again when the press ends

    void AddInputModule(IInputModule* module) override;
    void RemoveInputModule(IInputModule* module) override;
    // The list itself, not a copy. Adding, removing or sorting changes it under whoever is looping
    // over it.
    const std::vector<Ref<IInputModule>>& GetModules() const override { return mInputModules; }
    // Needed again after a module's priority has changed, because the list doesn't notice that by
    // itself.
    void SortModules() override;
    void FindInputModules();                            // all on its own object
    // Of exactly this class; the lowest priority first.
    template <class T> T* GetModule() const
    {
        // Asking for a base class finds none of the modules derived from it. The exact match is
        // also what makes the static_cast below valid. Of two modules of the same class the one
        // with the lower priority is returned.
        for (IInputModule* module : mInputModules)
            if (module && ClassInfo::OfType(typeid(*module)) == ClassInfo::Of<T>())
                return static_cast<T*>(module);
        return nullptr;
    }

    // Stops new claims and hits only. A press that is already held keeps sending its updates and
    // its end to the modules.
    void BlockInput(bool block) { mBlockInput = block; }
    bool IsInputBlocked() const { return mBlockInput; }
    Event<> onInputBlocked;                             // somebody pressed it in vain
    void SetHeightMode(InputHeightMode mode) { mHeightMode = mode; }
    const std::vector<int>& GetClaimedTouches() const { return mClaimedTouches; }
    const std::vector<int>& GetClaimedMouseInputs() const { return mClaimedMouseInputs; }
    const std::vector<int>& GetClaimedControllerInputs() const { return mClaimedControllerInput; }

    // More than a question: while the input is blocked it raises onInputBlocked, so asking without
    // a press would report one.
    bool WantsToClaim() override;
    bool ContinueOnPause() override;
    // The highest value among the modules that want the press, or that of the base if none is
    // above 0.
    float GetInputValue(Vector2 screenPosition) override;
    void ClaimControllerInput(int number) override;
    void ReleaseMouseInput(int mouseBtn) override;
    void ReleaseTouchInput(int fingerId) override;
    void ReleaseControllerInput(int number) override;
    void HitTouch(int fingerId) override;
    void HitMouseInput(int buttonNumber) override;
    void HitControllerInput(int number) override;
    bool AllowResourceShopToBeOpened() override;
    Vector3 GetHighlightedSize() override;
    Vector3 GetHighlightedPosition() override;
    void OnBackButtonPressed() override;                // while a pad holds it
    int GetBackButtonPriority() const override { return 6; }
    void OnDeactivated() override;

protected:
    void Destroyed() override;
    void TouchBegin(int fingerId) override;
    void TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    void TouchEnded(int fingerId, const Touch& touch) override;
    void MouseBegin(int mouseBtn) override;
    void MouseUpdate(int btnId, Vector2 movement) override;
    void MouseWheelUpdate(float wheel) override;
    void MouseEnded(int mouseBtn) override;
    void GamePadBegin(int index) override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    void GamePadEnd(int index) override;

private:
    static const ComponentClass<ModularInputHandler> registered;

    // These three are defined in the .cpp file, so they can be used only there. They walk over a
    // copy of the list, and a module may therefore add or remove modules while it is being called.
    template <class Call> bool AskModules(const Call& call) const;
    template <class Call> void TellModules(const Call& call) const;
    template <class Call> void EndInModules(const Call& call) const;

    bool mBlockInput = false;
    // Entries can become empty before the next SortModules, so whoever reads the list has to check
    // each one.
    std::vector<Ref<IInputModule>> mInputModules;       // sorted, the lowest priority first
};
