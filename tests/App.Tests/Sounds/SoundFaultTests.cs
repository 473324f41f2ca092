/*
 * Checks that a sound which throws while it is mixed ends up in the application's log and not on
 * the thread of the sound device. Sounds.Open hands the device its fill delegate, so it must come
 * before Ask, which runs that delegate once.
 */
using App.Tests.Frame;
using Engine;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests;

public sealed class SoundFaultTests : FrameTest
{
    /// <summary>Asks for a block on a thread that belongs to no application, as the system's does.</summary>
    sealed class Device : ISoundDevice
    {
        SoundBlock? fill;

        public IDisposable? Play(int rate, int channels, SoundBlock fill)
        {
            this.fill = fill;
            return null;
        }

        public IDisposable? Record(int rate, int channels, SoundBlock take) => null;

        public Exception? Ask()
        {
            Exception? fault = null;
            var thread = new Thread(() => fault = Xunit.Record.Exception(() => fill!(new float[960], 2)));
            // UnsafeStart doesn't pass on the caller's execution context, as Start would. The
            // exception is caught within the thread because an unhandled one would end the
            // process.
            thread.UnsafeStart();
            thread.Join();
            return fault;
        }
    }

    [Fact]
    public void A_fault_in_one_sound_is_reported_and_ends_nothing_else()
    {
        Start(Wired.Screens);   // with the log, which belongs to an application
        var device = new Device();
        var sounds = Application.Current.Part<Sounds>();
        sounds.Open(device);
        sounds.Mixer.Play(new LiveVoice((_, _) => throw new InvalidOperationException("out of tune")));
        Assert.Null(device.Ask());
        Assert.Equal("out of tune", Assert.Single(Errors).Message);
        Errors.Clear();
    }
}
