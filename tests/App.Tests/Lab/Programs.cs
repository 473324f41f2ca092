using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace App.Tests.Lab;

static class Programs
{
    /// <summary>Stores a program, puts it into a slot and sends it to the robot, as the lab does.</summary>
    public static ZylScratchProject Install(string code, int slot = 0, Action<bool>? answer = null)
    {
        var store = ZylLabManager.Instance;
        var program = store.NewProject();
        program.PythonCode = code;
        store.SaveProject(program);
        store.SetSkillProjectType(program, slot);
        EventMachine.SendEvent(LABEventID.Event_InstallSkill, program.GuidNum, slot, answer);
        return program;
    }
}
