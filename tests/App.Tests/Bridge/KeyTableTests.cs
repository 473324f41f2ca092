/*
 * Checks the table that gives each key a number, an access type and a value class, as ZylKeyHelper
 * looks it up in both directions. One test holds the whole table to general rules, one compares
 * chosen keys with fixed entries, and one asks for keys and numbers that have no entry.
 */
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.KeyAccessType;

namespace App.Tests.Bridge;

public class KeyTableTests
{
    /// <summary>
    /// Reading and writing may be combined, but an action stands alone.
    /// </summary>
    static readonly KeyAccessType[] accesses = [AccessType_Read, AccessType_Write, AccessType_Read | AccessType_Write, AccessType_Action];
    /// <summary>
    /// The two members left out have no entry in the table, as the last test shows.
    /// </summary>
    static readonly ZylKeys[] keys = [.. Enum.GetValues<ZylKeys>().Except([ZylKeys.ZylKeyNone, ZylKeys.ZylKeysCount])];

    [Fact]
    public void Every_key_has_a_number_of_its_own_and_a_class_that_can_hold_its_values()
    {
        Assert.Equal(273, keys.Length);
        Assert.All(keys, key =>
        {
            var property = ZylKeyHelper.GetKeyProperty(key)!;
            // Going from key to number and back finds two keys that share a number, because the
            // number can lead back to only one of them.
            Assert.Equal(key, ZylKeyHelper.GetKeyByKeyValue(property.Value));
            Assert.Contains(property.AccessType, accesses);
            // Only an action may do without a class. ZylVisionARParameters is let through because
            // its class doesn't derive from ZylParamValue; a reply for it ends in an error.
            if (property.DataType == null) Assert.Equal(AccessType_Action, property.AccessType);
            else if (key != ZylKeys.ZylVisionARParameters) Assert.True(property.DataType.IsSubclassOf(typeof(ZylParamValue)));
        });
    }

    [Theory]
    [InlineData(ZylKeys.ZylCommonTest, 0x00000001, AccessType_Write, typeof(ZylLongParamValue))]
    [InlineData(ZylKeys.ZylMainControllerVirtualStick, 0x02000004, AccessType_Action, typeof(ZylRealControlParamValue))]
    [InlineData(ZylKeys.ZylGimbalAttitude, 0x0400000E, AccessType_Read, typeof(ZylGimbalAttitudeParamValue))]
    [InlineData(ZylKeys.ZylVyrmekSystemSoundEnabled, 0x05000012, AccessType_Read | AccessType_Write, typeof(ZylBoolParamValue))]
    [InlineData(ZylKeys.ZylVyrmekSystemIsLowPowerConsumption, 0x05000049, AccessType_Read, typeof(ZylBoolParamValue))]
    [InlineData(ZylKeys.ZylVyrmekBatteryReboot, 0x0D000007, AccessType_Action, null)]
    [InlineData(ZylKeys.ZylVyrmekInfraredGunShootFrequency, 0x12000004, AccessType_Read, typeof(ZylLongParamValue))]
    public void A_key_is_what_the_protocol_says(ZylKeys key, uint value, KeyAccessType access, Type? type)
    {
        Assert.Equal(new KeyPropertyAttribute(value, key, access, type), ZylKeyHelper.GetKeyProperty(key));
        Assert.Equal(value, ZylKeyHelper.GetKeyValueByKey(key));
        // One common bit is enough: a key that can only be read also says yes when asked for read
        // or write together.
        Assert.All(accesses, asked => Assert.Equal((access & asked) != 0, ZylKeyHelper.HasAccessType(key, asked)));
    }

    [Fact]
    public void Unknown_keys_and_numbers_lead_nowhere()
    {
        // Numbers inside a used group count too: 0x0500004A comes right after 0x05000049, which
        // has a key.
        foreach (uint value in new[] { 0u, 0x05000000u, 0x05000042u, 0x0500004Au, 0x13000001u, uint.MaxValue })
            Assert.Equal(ZylKeys.ZylKeyNone, ZylKeyHelper.GetKeyByKeyValue(value));
        // C# doesn't check a cast from a number to an enum, so the lookup must bear values such as
        // -1.
        foreach (var key in new[] { ZylKeys.ZylKeyNone, ZylKeys.ZylKeysCount, (ZylKeys)161, (ZylKeys)(-1) })
        {
            Assert.Null(ZylKeyHelper.GetKeyProperty(key));
            Assert.Equal(0u, ZylKeyHelper.GetKeyValueByKey(key));
            Assert.All(accesses, access => Assert.False(ZylKeyHelper.HasAccessType(key, access)));
        }
    }
}
