namespace Wheelhouse.World;

/// <summary>A part of the robot that can be marked, in the order in which they are drawn.</summary>
public enum RobotPart
{
    Hull, BackPlate, FrontPlate, LeftPlate, RightPlate, Battery, FrontLeftWheel, FrontRightWheel, BackLeftWheel, BackRightWheel,
    Gimbal, LeftHeadPlate, RightHeadPlate, Head, Gun,
}
