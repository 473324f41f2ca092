/*
 * Checks the tree of keyed values that DataPool and BaseData keep. A node's path joins the keys
 * from the root down with underscores, so a key may hold no underscore and siblings may not share
 * one. The tests look at three sides of a node: its place and the type of its value, the listeners
 * that its assignments call, and how its path changes with a new key.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class DataTests : FrameTest
{
    [Fact]
    public void A_node_keeps_its_key_its_type_and_its_place()
    {
        var battle = DataPool.CreateChildData("BattleData", 1)!;
        var mode = battle.CreatChildData("Mode", "arena");
        Assert.Equal("DataRoot_BattleData_Mode", mode.Path);
        Assert.Same(mode, DataPool.FindChild("BattleData", "Mode"));
        Assert.Null(DataPool.FindChild("BattleData", "Mode", "Missing"));
        // Compares the whole message, so a refusal for another reason does not pass.
        static void Refused(string message, Action action) => Assert.Equal(message, Assert.Throws<ArgumentException>(action).Message);
        Refused("Key值不能包含符号'_'", () => battle.CreatChildData("A_B", 0));
        Refused("该key值已经存在:DataRoot_BattleData_Mode", () => battle.CreatChildData("Mode", 0));
        Refused("The target value type is diffent form source value.", () => mode.Value = 1);
        Refused("The target value type is diffent form source value.", () => mode.Value = null);
        Assert.Equal("arena", mode.GetValue<string>());
        // The node holds the int 1, which is not converted to a float on reading.
        Assert.Throws<InvalidCastException>(() => battle.GetValue<float>());

        // The type belongs to the node and not to its key: once deleted, Mode may return with an
        // int. It then comes after Time, as a new child.
        battle.CreatChildData("Time", 0);
        battle.DeleteChildData("Mode");
        battle.CreatChildData("Mode", 2);
        Assert.Equal(["Time", "Mode"], battle.Children.Select(child => child.Key));
    }

    [Fact]
    public void The_pool_replaces_a_value_only_when_allowed()
    {
        // The values are Type objects themselves, so int and string differ here in value but not
        // in type.
        DataPool.CreateChildData("CurrentModuleType", typeof(int));
        Assert.Null(DataPool.CreateChildData("CurrentModuleType", typeof(string)));
        Assert.Equal(["Log: Data with key: [ CurrentModuleType ] have existed!"], Log);
        Assert.Equal(typeof(int), DataPool.FindChild("CurrentModuleType")!.Value);
        Assert.Equal(typeof(string), DataPool.CreateChildData("CurrentModuleType", typeof(string), allowExist: true)!.Value);
        DataPool.DeleteChild("CurrentModuleType");
        // Deleting a key that is already gone does nothing.
        DataPool.DeleteChild("CurrentModuleType");
        Assert.Empty(DataPool.Children);
    }

    [Fact]
    public void Listeners_hear_every_assignment_but_the_first()
    {
        List<string> calls = [];
        var node = new BaseData("key", null);
        Callee once = null!, gone = new(calls, "gone"), twice = new(calls, "twice");
        once = new(calls, "once", () => node.StopListener(once.OnValue));
        foreach (var callee in new[] { once, gone, twice, twice }) node.StartListener(callee.OnValue);
        // The node was made with null, so this first assignment is silent although listeners wait.
        node.Value = 1;
        Assert.Empty(calls);
        gone.Destroyed = true;
        // The same value is announced again. The destroyed callee is passed over, and one that
        // leaves during its own call does not make the next one miss its turn.
        node.Value = 1;
        node.Value = 2;
        Assert.Equal(["once=1", "twice=1", "twice=1", "twice=2", "twice=2"], calls);

        calls.Clear();
        node.StopAllListener();
        // Changes made during a round count at once: twice is removed before its turn, and late is
        // heard in the same assignment.
        node.StartListener(_ =>
        {
            node.StopListener(twice.OnValue);
            node.StartListener(new Callee(calls, "late").OnValue);
        });
        node.StartListener(twice.OnValue);
        node.Value = 3;
        Assert.Equal(["late=3"], calls);
    }

    [Fact]
    public void Children_are_renamed_added_and_removed_by_their_paths()
    {
        BaseData mode = new("Mode", 1), battle = new("Battle", 0, mode, new("Score", 2)), root = new("Root", 0, battle);
        mode.Key = "Time";
        battle.Add("Root_Battle_Hits", new("", 3));
        Assert.Equal(["Root_Battle_Time", "Root_Battle_Score", "Root_Battle_Hits"], battle.Children.Select(child => child.GetKey()));
        Assert.Same(mode, root.FindChild("Battle", "Time"));
        // In order: a sibling's key, a key with the separator, a path already taken, and a path
        // that is not below this node.
        Action[] wrong =
        [
            () => mode.Key = "Score", () => mode.Key = "A_B",
            () => battle.Add("Root_Battle_Time", new("", 0)), () => battle.Add("Root_Other", new("", 0)),
        ];
        Assert.All(wrong, action => Assert.Throws<ArgumentException>(action));
        battle.Remove("Root_Battle_Score");
        // Exist wants the full path, so the bare key Time is not found.
        string[] paths = ["Root_Battle_Time", "Root_Battle_Mode", "Root_Battle_Score", "Time"];
        Assert.Equal([true, false, false, false], paths.Select(battle.Exist));
    }
}
