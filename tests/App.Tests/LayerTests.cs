using System.Reflection;

namespace App.Tests;

/// <summary>Who may use whom inside the application, checked on the compiled types.</summary>
public sealed class LayerTests
{
    /// <summary>
    /// Namespaces below Wheelhouse, from the bottom up. Each may use those of its own row and of the rows before it.
    /// The empty name is Wheelhouse itself.
    /// </summary>
    static readonly string[][] layers =
    [
        ["", "Frame"],
        ["Bridge", "Services", "Computer"],
        ["World"],
        ["Control"],
        ["Cockpit", "Connection", "Accounts", "News", "Usage", "Lab.Store"],
        ["Play", "Battle", "Lab", "Settings", "Maintenance", "Media", "Tools"],
        ["Shell"],
    ];

    /// <summary>The calls upward that have to be.</summary>
    static readonly (string From, string To)[] exceptions =
    [
        ("Outside", "IDeviceLibrary"),   // the program hands the device library in
        ("Configuration", "ZylKeyChainIndex"),   // it keeps the library's secrets
        ("ViewLoading", "RobotStage"), ("ViewLoading", "StageView"),   // the loading page shows the robot
        ("ZylControllerManager", "ZylDspReceiveController"),   // it hands out the lab's file intake with the other helpers
        ("TippingTarget", "VirtualTargetBase"), ("TippingTarget", "SimulatedRobot"),   // the arena's targets take the simulator's shots
        ("MarkerBoard", "SimulatedRobot"),
    ];

    static readonly Assembly app = typeof(Wheelhouse.Application).Assembly;

    [Fact]
    public void No_type_uses_one_of_a_higher_layer()
    {
        var upward = (
            from type in app.GetTypes()
            where Outermost(type).Namespace?.StartsWith("Wheelhouse") == true
            from used in TypeUsage.Of(type)
            where used.Assembly == app && Outermost(used).Namespace?.StartsWith("Wheelhouse") == true && Layer(used) > Layer(type)
            select (From: Outermost(type).Name, To: Outermost(used).Name)).ToHashSet();
        string[] faults =
        [
            .. upward.Except(exceptions).Select(use => $"{use.From} must not use {use.To}, which lies in a higher layer").Order(),
            .. exceptions.Except(upward).Select(use => $"{use.From} no longer uses {use.To}: remove the exception"),
        ];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    static int Layer(Type type)
    {
        string name = Outermost(type).Namespace!;
        string? area = layers.SelectMany(row => row)
            .Where(area => area == "" ? name == "Wheelhouse" : $"{name}.".StartsWith($"Wheelhouse.{area}.")).MaxBy(area => area.Length);
        Assert.True(area is not null, $"{name} is in no layer");
        return Array.FindIndex(layers, row => row.Contains(area));
    }

    /// <summary>Lambdas and iterators become nested types; they count as the type that they are written in.</summary>
    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;
}
