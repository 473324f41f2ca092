using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse;

/// <summary>One entry of the secret store, used beside the main thread in the order of the calls. Failures are logged.</summary>
sealed class KeptSecret(string name)
{
    Task last = Task.CompletedTask;

    /// <summary>Whether the store couldn't say what it holds. It keeps that: what is written later ends with the program.</summary>
    public bool IsUnread { get; private set; }

    /// <param name="then">Gets null when nothing is kept, or the store fails.</param>
    public void Read(Action<string?> then) => Queue(store => store.Read(name), work =>
    {
        IsUnread = work.Error is not null;
        then(IsUnread ? null : work.Result);
    });

    /// <param name="secret">Null takes the entry out.</param>
    public void Write(string? secret)
    {
        if (IsUnread) return;
        Queue(store =>
        {
            if (secret is null) store.Delete(name);
            else store.Write(name, secret);
            return null;
        });
    }

    void Queue(Func<ISecretStore, string?> job, Action<Work<string?>>? then = null)
    {
        var store = Outside.Current.Secrets;
        var turn = last.ContinueWith(_ => job(store), TaskScheduler.Default);
        last = turn;
        Application.Current.Scene.WorkAsync(() => turn, work =>
        {
            if (work.Error is { } error) Debuger.LogError($"The secret store fails with \"{name}\": {error.Message}");
            then?.Invoke(work);
        });
    }
}
