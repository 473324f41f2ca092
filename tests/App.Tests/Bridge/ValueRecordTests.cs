/*
 * Checks how parameter records are turned into what the robot receives and are read back. Records
 * travel as JSON, as one packed number or as a block of bytes, and EncodeType tells the latter two
 * apart. The JSON tests compare exact text and send filled records through ZylResult. The others
 * fix the position of bits and bytes, so a changed expectation here means a changed wire format.
 */
using System.Collections;
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public class ValueRecordTests
{
    /// <summary>
    /// Members that were not set are written too, with their defaults: maxPlayer is 16 without
    /// being assigned, and a null string becomes null instead of being left out. Whole floats keep
    /// their ".0".
    /// </summary>
    public static TheoryData<ZylParamValue, string> ToRobot => new()
    {
        {
            new ZylUploadScratchParamValue { SkillIndex = -1, guid = "g", rawContent = "<a/>" },
            """{"SkillIndex":-1,"guid":"g","sign":null,"rawContent":"<a/>"}"""
        },
        { new ZylGameRoleConfigParamValue { playerID = 2 }, """{"maxPlayer":16,"numberOfTeams":0,"playerID":2}""" },
        { new ZylGimbalSpeedRotationParamValue { pitch = -100, yaw = 25 }, """{"pitch":-100,"roll":0,"yaw":25}""" },
        {
            new ZylLEDColorParamValue { deviceID = ZylLEDDeviceIDMask.All, flashMode = ZylLEDFlashMode.Flash, R = 255, time2 = 500 },
            """{"deviceID":255,"flashMode":3,"controlMode":0,"R":255,"G":0,"B":0,"loopCount":0,"time1":0,"time2":500}"""
        },
        {
            new ZylChassisPositionParamValue { taskId = 1, positionX = 1, positionYaw = -0.5f },
            """{"taskId":1,"isCancel":0,"controlMode":0,"positionX":1.0,"positionY":0.0,"positionYaw":-0.5}"""
        },
    };

    [Theory, MemberData(nameof(ToRobot))]
    public void Records_have_their_members_in_order(ZylParamValue value, string json) => Assert.Equal(json, value.Encode());

    [Fact]
    public void Every_record_comes_back_from_its_JSON()
    {
        foreach (var key in Enum.GetValues<ZylKeys>())
        {
            var type = ZylKeyHelper.GetKeyProperty(key)?.DataType;
            // Skips keys without a property or a specific type. The marker result is left out
            // because its value holds JSON inside a string, which Filled can't produce; it has a
            // test of its own.
            if (type == null || type == typeof(object) || type == typeof(ZylPerceptionMarkerResultParamValue)) continue;
            string json = ((ZylParamValue)Filled(type)).Encode();
            var result = new ZylResult(ResultTests.Reply(ZylKeyHelper.GetKeyValueByKey(key), json), Assert.Fail);
            Assert.IsType(type, result.Value);
            // Comparing the text encoded again finds a field lost on the way, since a lost one
            // would fall back to its default and differ from the filled value.
            Assert.Equal(json, result.Value.Encode());
        }
    }

    /// <summary>An object whose fields all differ from those of a new one.</summary>
    static object Filled(Type type)
    {
        if (type == typeof(string)) return "text";
        // ToObject takes numbers that have no named member, so 77 works for an enum of any size.
        if (type.IsEnum) return Enum.ToObject(type, 77);
        if (type.IsPrimitive) return type == typeof(bool) ? true : Convert.ChangeType(77, type);
        object filled = Activator.CreateInstance(type)!;
        // A list gets a single element of its generic type, filled by the same recursion; other
        // objects have their public instance fields filled one by one.
        if (filled is IList list) list.Add(Filled(type.GenericTypeArguments[0]));
        else foreach (var field in type.GetFields().Where(field => !field.IsStatic)) field.SetValue(filled, Filled(field.FieldType));
        // Some types keep their content in a property called "value", which the loop over fields
        // would miss.
        if (type.GetProperty("value") is { } value) value.SetValue(filled, Filled(value.PropertyType));
        return filled;
    }

    [Fact]
    public void A_function_has_one_switch()
    {
        var functions = new ZylFunctionEnableParamValue();
        functions.SetFunctionEnable(ZylQxEnableFunctionType.MovementControl, true);
        // Setting the same function again must change its entry, not add a second one: three calls
        // leave two entries.
        functions.SetFunctionEnable(ZylQxEnableFunctionType.MovementControl, false);
        functions.SetFunctionEnable(ZylQxEnableFunctionType.GunControl, true);
        Assert.Equal("""{"list":[{"id":3,"enable":false},{"id":4,"enable":true}]}""", functions.Encode());
    }

    /// <summary>
    /// A stick takes 11 bits, so four fill bits 0 to 43: 1024 in each gives 1024 * (1 + 2^11 + 2^22
    /// + 2^33) = 8800390087680. The left touch is bit 44; the right touch and Free add bits 45 and
    /// 46. The arm has its valid flag in bit 0 and its channels from bit 9, which puts Channel4 at
    /// 9 + 4 * 11 = 53. The claw's second value starts at bit 16.
    /// </summary>
    public static TheoryData<ZylParamValue, ulong> Packed => new()
    {
        { Sticks(1024), 8800390087680 },
        { Sticks(1024, right: true, follow: ZylYawFollowMode.Free), 8800390087680 + (1UL << 45) + (1UL << 46) },
        { Sticks(2047, left: true), (1UL << 45) - 1 },
        { new ZylArmControlParamValue { IsCtrlValid = true }, 1 },
        { new ZylArmControlParamValue { Channel0 = 1, Channel4 = 2047 }, (2047UL << 53) + (1 << 9) },
        { new ZylClawControlParamValue { OpenAndClose = 1024, UpAndDown = 364 }, 1024 + (364 << 16) },
    };

    static ZylRealControlParamValue Sticks(int input, bool left = false, bool right = false, ZylYawFollowMode follow = 0) => new()
    {
        LeftVerticalInput = input,
        LeftHorizontalInput = input,
        RightVerticalInput = input,
        RightHorizontalInput = input,
        IsLeftInputTouched = left,
        IsRightInputTouched = right,
        YawFollowMode = follow,
    };

    [Theory, MemberData(nameof(Packed))]
    public void Controls_travel_as_one_number(ZylParamValue value, ulong number) =>
        Assert.Equal((ZylParamValueType.Number, number), (value.EncodeType, value.EncodeNumber()));

    [Fact]
    public void The_skill_table_travels_as_one_block()
    {
        var table = new ZylSkillTableParamValue();
        Assert.Equal(ZylParamValueType.Struct, table.EncodeType);
        Assert.Equal("0002", Convert.ToHexString(table.EncodeStruct()));
        table.AddPlayer(new(3, 1) { SkillA = ZylSkillID.MagneticStorm, SkillB = ZylSkillID.Dazzled });
        table.AddPlayer(new(4, 2) { SkillA = ZylSkillID.BulletInvalid });
        // The first byte counts the players. Six bytes follow for each: the two constructor
        // arguments, then two bytes per skill, which are zero for a skill that was not set.
        Assert.Equal("0202" + "030154045F04" + "04025D040000", Convert.ToHexString(table.EncodeStruct()));
    }

    [Fact]
    public void Packed_numbers_are_taken_apart()
    {
        var seen = new ZylVisionRect { Info = 50 << 16 | 7 };
        Assert.Equal((7, 50), (seen.GetID(), seen.GetDistance()));
        // The distance is the upper half read without a sign, so -1 gives 0xFFFF and not -1.
        Assert.Equal(0xFFFF, new ZylVisionRect { Info = -1 }.GetDistance());

        var laser = new ZylLaserPositionParamValue();
        Assert.True(laser.Decode($"{(100L << 32) + 200}"));
        Assert.Equal((0.00001f, 0.00002f), (laser.X, laser.Y));
        // X is the signed upper half and Y the unsigned lower half, both in ten-millionths:
        // 4294967295 / 10^7 is about 429.49673.
        Assert.True(laser.Decode($"{(-100L << 32) + uint.MaxValue}"));
        Assert.Equal((-0.00001f, 429.49673f), (laser.X, laser.Y));
        Assert.False(laser.Decode("left"));

        // Bit 0 is KeyW, bit 5 MouseRight; MouseX starts at bit 8 and MouseY at bit 24.
        var desk = new ZylPCControlParamValue($"{1 | 1 << 5 | 0x3456 << 8 | 0x12L << 24}");
        Assert.Equal((true, false, false, false), (desk.KeyW, desk.KeyA, desk.KeyS, desk.KeyD));
        Assert.Equal((false, true), (desk.MouseLeft, desk.MouseRight));
        Assert.Equal((0x3456, 0x12), (desk.MouseX, desk.MouseY));
        // Decoding again replaces the earlier state: 2 sets only bit 1, so KeyW and MouseX are
        // cleared. Unlike the laser position, text that is no number throws here.
        Assert.True(desk.Decode("2"));
        Assert.Equal((false, true, 0), (desk.KeyW, desk.KeyA, desk.MouseX));
        Assert.Throws<FormatException>(() => desk.Decode("left"));

        // The type sits above bit 13, the device in bits 8 to 13 and the message in the lowest
        // byte.
        var fault = new ZylDeviceException(2 << 14 | 0x21 << 8 | 0x81);
        Assert.Equal((ZylDeviceExceptionType.Warning, 0x21, 0x81), (fault.Type, fault.DeviceID, fault.MessageID));
    }

    [Theory]
    [InlineData(",\"q_z\":0.75", true)]
    [InlineData("", false)]
    public void A_marker_is_read_from_the_text_inside_its_value(string end, bool whole)
    {
        // The text is left open so that the parameter "end" can close it with or without q_z, the
        // last member.
        string marker = """{"timestamp":9,"health":80,"marker_id":12,"x1":1,"y1":2,"x2":3,"y2":4,"x3":5,"y3":6,"x4":7,"y4":8"""
            + ""","t_x":0.5,"t_y":1,"t_z":2,"q_w":1,"q_x":0,"q_y":0.25""" + end + "}";
        string log = "";
        var result = new ZylResult(ResultTests.Reply(0x0B000003, new ZylStringParamValue(marker).Encode()), line => log = line);
        Assert.Equal(whole, result.Succeeded);
        if (!whole) Assert.Contains("q_z", log);
        if (result.Value is not ZylPerceptionMarkerResultParamValue seen) return;
        Assert.Equal((9, 80, 12), (seen.timestamp, seen.health, seen.markerId));
        Assert.Equal([new(1, 2), new(3, 4), new(5, 6), new(7, 8)], new[] { seen.point1, seen.point2, seen.point3, seen.point4 });
        Assert.Equal((new(0.5f, 1, 2), new(1, 0, 0.25f, 0.75f)), (seen.tPoint, seen.qElement));
    }
}
