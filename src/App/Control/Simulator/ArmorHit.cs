using Wheelhouse.Bridge;

namespace Wheelhouse.Control;

/// <summary>What an armour plate felt.</summary>
/// <param name="Plate">1 back, 2 front, 3 left, 4 right, 5 and 6 on the head.</param>
/// <param name="Speed">Metres a second.</param>
/// <param name="By">The robot that shot or rammed; null for a wall, and when nobody knows.</param>
public readonly record struct ArmorHit(int Plate, float Speed, SimulatedRobot? By, ZylArmorUnderAttackType Kind);
