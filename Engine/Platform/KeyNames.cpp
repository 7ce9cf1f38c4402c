// As scenes name the keys.

#include "Engine/Core/EnumNames.h"
#include "Engine/Platform/Input.h"

// Pairs the key codes with the text that stands for them, and holds no code besides this one
// table. Each text is spelled exactly like its enumerator, with the k in front: the letter A is
// "kA", the digit 0 is "k0", and no key is "kNone". The left and right Shift, Control and Alt are
// keys of their own with a text each, so there is none that means either side. A text that is
// changed here no longer fits the scenes that were written with the old one.
static const EnumNames<KeyCode> names = {
    { KeyCode::kNone, "kNone" }, { KeyCode::kEscape, "kEscape" }, { KeyCode::kMenu, "kMenu" }, { KeyCode::kF1, "kF1" },
    { KeyCode::kF2, "kF2" }, { KeyCode::kF3, "kF3" }, { KeyCode::kF4, "kF4" }, { KeyCode::kF5, "kF5" }, { KeyCode::kF6, "kF6" },
    { KeyCode::kF7, "kF7" }, { KeyCode::kF8, "kF8" }, { KeyCode::kF9, "kF9" }, { KeyCode::kF10, "kF10" }, { KeyCode::kF11, "kF11" },
    { KeyCode::kF12, "kF12" }, { KeyCode::kSpace, "kSpace" }, { KeyCode::kReturn, "kReturn" }, { KeyCode::kBackspace, "kBackspace" },
    { KeyCode::kTab, "kTab" }, { KeyCode::kDelete, "kDelete" }, { KeyCode::kLeft, "kLeft" }, { KeyCode::kRight, "kRight" },
    { KeyCode::kUp, "kUp" }, { KeyCode::kDown, "kDown" }, { KeyCode::kLeftShift, "kLeftShift" }, { KeyCode::kRightShift, "kRightShift" },
    { KeyCode::kLeftControl, "kLeftControl" }, { KeyCode::kRightControl, "kRightControl" }, { KeyCode::kLeftAlt, "kLeftAlt" },
    { KeyCode::kRightAlt, "kRightAlt" }, { KeyCode::k0, "k0" }, { KeyCode::k1, "k1" }, { KeyCode::k2, "k2" }, { KeyCode::k3, "k3" },
    { KeyCode::k4, "k4" }, { KeyCode::k5, "k5" }, { KeyCode::k6, "k6" }, { KeyCode::k7, "k7" }, { KeyCode::k8, "k8" },
    { KeyCode::k9, "k9" }, { KeyCode::kA, "kA" }, { KeyCode::kB, "kB" }, { KeyCode::kC, "kC" }, { KeyCode::kD, "kD" },
    { KeyCode::kE, "kE" }, { KeyCode::kF, "kF" }, { KeyCode::kG, "kG" }, { KeyCode::kH, "kH" }, { KeyCode::kI, "kI" },
    { KeyCode::kJ, "kJ" }, { KeyCode::kK, "kK" }, { KeyCode::kL, "kL" }, { KeyCode::kM, "kM" }, { KeyCode::kN, "kN" },
    { KeyCode::kO, "kO" }, { KeyCode::kP, "kP" }, { KeyCode::kQ, "kQ" }, { KeyCode::kR, "kR" }, { KeyCode::kS, "kS" },
    { KeyCode::kT, "kT" }, { KeyCode::kU, "kU" }, { KeyCode::kV, "kV" }, { KeyCode::kW, "kW" }, { KeyCode::kX, "kX" },
    { KeyCode::kY, "kY" }, { KeyCode::kZ, "kZ" },
};
