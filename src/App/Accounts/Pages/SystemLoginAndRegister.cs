using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>Shows the sign-in pages while nobody is signed in.</summary>
public sealed class SystemLoginAndRegister : ISystem
{
    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_LoginAndRegister);
        CommonEvents.OpenView(ModuleType.MT_LoginAndRegister);
    }

    public void stop() => CommonEvents.CloseView(ModuleType.MT_LoginAndRegister);
}
