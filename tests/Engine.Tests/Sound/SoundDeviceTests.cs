/*
 * Takes both sound devices away while they are in use and checks that stepping SoundDevice
 * restores SDL's "disk" driver.
 */
using Engine.Desktop;
using static Engine.Desktop.Sdl;

namespace Engine.Tests;

public sealed unsafe class SoundDeviceTests
{
    /// <summary>SDL's driver "disk" has a loudspeaker everywhere, and a microphone where a file with this name lies.</summary>
    const string Microphone = "sdlaudio-in.raw", Loudspeaker = "sdlaudio.raw";

    [Fact]
    public void The_loudspeaker_comes_back_without_the_microphone()
    {
        // Must lie there before recording starts, or there is no microphone to open.
        File.WriteAllBytes(Microphone, new byte[1 << 20]);
        var device = new SoundDevice(static message => Assert.Fail(message));
        SDL_AudioInit("disk");
        using (device.Play(48000, 2, static (_, _) => { }))
        using (device.Record(48000, 1, static (_, _) => { }))
        {
            File.Delete(Microphone);
            // Starting another driver shuts down the current one; from here on just Step can bring
            // "disk" back.
            SDL_AudioInit("dummy");
            for (int frame = 0; frame < 120; frame++) device.Step();
            Assert.Equal("disk", Text(SDL_GetCurrentAudioDriver()));
        }
        File.Delete(Loudspeaker);
    }
}
