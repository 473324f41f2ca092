using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Control;

/// <summary>A simulated robot as games see it: with health, a place in a team, and skills.</summary>
public interface IVirtualRobot
{
    /// <summary>Tells what a real robot would push.</summary>
    RobotListener Listener { get; }

    /// <summary>A mark for whoever owns the robot; the controller clears it when it takes the robot over.</summary>
    bool IsControlSelf { get; set; }

    float HP { get; set; }
    float MaxHP { get; set; }
    ushort Bullets { get; set; }
    ushort MaxBullets { get; set; }

    /// <summary>The player's number, by which the robot's node is called, too.</summary>
    int RoleID { get; set; }
    int TeamNum { get; set; }
    int TeamID { get; }
    void BattleBegin(int teamCount, int playerID);

    /// <summary>Takes a hit on a plate, of some metres a second, from a player or from -1.</summary>
    void ArmorBeHited(int ID, int value, int attackID);

    /// <summary>
    /// Drives for one frame: forward up to 100, to the left up to 50, down and to the left up to 10. Only a chassis that is told its
    /// angular velocity takes metres and degrees a second.
    /// </summary>
    void Move(float throttle, float roll, float pitch, float yaw, UnderpanMode underpanMode);

    /// <summary>Moves the trigger: 1 holds it for one frame, 0 lets it go.</summary>
    void Fire(int value);
    void StopUnderpan();
    void StopGimbal();
    void ResetGimbal();
    void SendCameraDigitalZoom(long zoom, bool isSmooth);

    /// <summary>Uses a skill on others.</summary>
    /// <param name="device">
    /// The emitters, by <see cref="ZylAbilitiesSendDevice"/>: the middle one reaches one robot, the two others all around.
    /// </param>
    void SendInfraredRay(int abilities, int device);

    /// <summary>Shows a skill that is used, and tells the robots that it reaches.</summary>
    void InfraredRayTrigger(int abilities, int device);

    /// <summary>Suffers a skill for a while.</summary>
    void SendBuffActive(int senderID, int abilities);

    Color LEDColor { get; }
    void SendRobotColor(Color color);
    void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color);
    void SendLEDClose(ZylLEDDeviceIDMask deviceID);
    void SendLEDReset();
}

/// <summary>What simulated robots can do to each other: spin, turn the controls round, jam the blaster, dazzle.</summary>
public enum SkillType { MagneticStorm = 1, ReverseOperation, BulletInvalid, SkillDazzled }
