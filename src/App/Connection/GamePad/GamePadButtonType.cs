namespace Wheelhouse.Connection;

/// <summary>The buttons of the robot's gamepad, and of a mouse plugged into it, that the application hears of.</summary>
public enum GamePadButtonType { GamePadMouseRightButton, GamePadMouseLeftButton, GamePadC1, GamePadC2, GamePadFire, GamePadFn }
