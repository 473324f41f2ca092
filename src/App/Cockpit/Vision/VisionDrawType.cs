namespace Wheelhouse.Cockpit;

/// <summary>How a box around something seen looks: a person found, chosen or followed; help with aiming, then locked.</summary>
public enum VisionDrawType { None, HeadAndShoulder, Follow_1, Follow_2, Aimbot_1, Aimbot_2, Marker }
