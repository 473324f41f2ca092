/*
 * Checks which sounds are heard, how loud, and when they give way to each other. Time passes only
 * through the Ear, which steps the Sounds by frames of a sixtieth of a second and mixes a block
 * for each, so a test has to let it run before a fade or a pause can take effect. Play answers
 * with the names that still sound, while Seconds and Heard tell the level. State carries over from
 * step to step within a test, and later expectations often build on it.
 */
using Wheelhouse.Frame;

namespace App.Tests;

public class SoundsTests
{
    /// <summary>
    /// All clips are audible here. Tests that measure a level make an Ear with a few named clips;
    /// the others are then silent but still take part in the rules.
    /// </summary>
    readonly Ear ear = new();

    /// <summary>
    /// For example, -6 dB is about 0.50 and -9 dB about 0.35.
    /// </summary>
    static float Factor(double decibels) => (float)Math.Pow(10, decibels / 20);

    /// <summary>
    /// In the left text a space moves on by a frame and a plus plays in the same frame; the right
    /// text is what sounds after the last one. Thus a third hit ends the first of the three, while
    /// "toast+ready" leaves only "ready".
    /// </summary>
    [Theory]
    // More important signals stay, others make room.
    [InlineData("hit_front link_lost", "link_lost")]
    [InlineData("link_lost lap", "link_lost")]
    [InlineData("link_lost hit_front", "link_lost hit_front")]
    [InlineData("hit_front hit_left hit_back", "hit_left hit_back")]
    // Notices: the same or a more important one interrupts.
    [InlineData("photo error", "error")]
    [InlineData("error photo", "error")]
    [InlineData("error last_ten", "error last_ten")]
    [InlineData("photo enter lap", "lap")]
    // The rest minds its own group, opposites always end each other.
    [InlineData("photo shot tap slider_tick", "photo shot tap slider_tick")]
    [InlineData("toggle_on zoom_in back", "zoom_in back")]
    [InlineData("toggle_on toggle_off", "toggle_off")]
    [InlineData("link_lost link_back", "link_back")]
    [InlineData("shot photo slider_tick back win", "back win")]
    // Of several sounds for one event the most exact is heard.
    [InlineData("tap+enter", "enter")]
    [InlineData("error+toast tap", "error tap")]
    [InlineData("toast+ready", "ready")]
    [InlineData("hit_given+lap", "lap")]
    [InlineData("start hit_given+lap", "start hit_given")]
    public void Sounds_interrupt_each_other_by_their_order(string played, string heard) => Assert.Equal(heard, ear.Play(played));

    [Fact]
    public void A_notice_waits_for_a_signal_but_not_for_long()
    {
        ear.Play("lap");
        ear.Seconds(0.5f);
        Assert.Equal("", ear.Play("photo"));
        // The lap lasts one second and is over by now, so the photo has started after waiting a
        // little more than half a second.
        ear.Seconds(0.55f);
        Assert.True(ear.Sounds.IsPlaying("photo"));

        ear.Seconds(1);
        Assert.Equal("lap", ear.Play("lap photo"));
        // Here the photo would have had to wait almost the whole second. Had it started after the
        // lap, it would still sound now, so it was dropped.
        ear.Seconds(1.1f);
        Assert.False(ear.Sounds.IsPlaying("photo"));
    }

    [Fact]
    public void The_same_sound_comes_again_only_after_a_while()
    {
        // The second toast comes three frames after the first, too soon to be played.
        Assert.Equal("back zoom_in", ear.Play("toast back zoom_in toast"));
        ear.Seconds(1);
        Assert.Equal("toast", ear.Play("toast"));
    }

    [Fact]
    public void Shots_of_others_never_silence_the_own_blaster()
    {
        for (int shot = 0; shot < 5; shot++)
        {
            // A shot with a place is another robot's. It is stopped before the own shot is played,
            // so that IsPlaying can only mean the own one.
            ear.Sounds.Play("shot", new Place(2, 0));
            ear.Seconds(1 / 60f);
            ear.Sounds.Stop("shot");
            Assert.Equal("shot", ear.Play("shot"));
            ear.Sounds.Stop("shot");
            // This is rounded to 4 frames, so the own shots come 6 frames, or a tenth of a second,
            // apart.
            ear.Seconds(0.07f);
        }
    }

    [Fact]
    public void Music_steps_back_for_what_matters_more()
    {
        var ear = new Ear("menu_loop");
        var sounds = ear.Sounds;
        sounds.Music.Play("menu_loop");
        Assert.Equal(1, ear.Seconds(2), 0.01);
        sounds.Play("lap");
        sounds.Play("photo");
        // Only the music is audible, so the lap and the photo show just by how far they push it
        // down.
        Assert.Equal(Factor(-9), ear.Seconds(0.3f), 0.01);
        Assert.Equal(1, ear.Seconds(3), 0.01);
        sounds.KnockedOut = true;
        Assert.Equal(Factor(-6), ear.Seconds(0.3f), 0.01);
        sounds.KnockedOut = false;
        sounds.Levels.Music = 0.5f;
        // A level of 0.5 is heard as 0.25, the square of the setting.
        Assert.Equal(0.25, ear.Seconds(3), 0.01);

        sounds.InBackground = true;
        Assert.Equal(0, ear.Seconds(0.6f));
        // The photo yields to an error anyway, but a tap would normally sound beside it; its
        // absence is the effect of the background.
        Assert.Equal("error", ear.Play("error photo tap"));
    }

    [Fact]
    public void Pieces_of_music_change_softly()
    {
        var ear = new Ear("menu_loop", "battle_loop");
        var music = ear.Sounds.Music;
        music.Play("menu_loop");
        ear.Seconds(2);
        music.Play("battle_loop");
        float last = 1, largest = 0;
        for (int i = 0; i < 120; i++)
        {
            float now = ear.Seconds(1 / 60f);
            largest = Math.Max(largest, Math.Abs(now - last));
            last = now;
        }
        Assert.Equal(1, last, 0.01);
        // Both pieces have the same level, so the lower bound proves that there was a change at
        // all. The upper one rules out a jump: at 0.025 a frame, going from 1 to 0 takes at least
        // 40 frames.
        Assert.InRange(largest, 0.01, 0.025);

        ear.Sounds.Play("win");
        // The piece is gone at once, while its sound still has a moment to fade.
        Assert.Null(music.Piece);
        Assert.Equal(0, ear.Seconds(0.35f));
    }

    /// <summary>
    /// The volume doesn't grow from nothing: a standing robot is silent, but a tenth of full speed
    /// already gives 0.30.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1f, 0.30f)]
    [InlineData(0.5f, 0.48f)]
    [InlineData(1, 0.70f)]
    public void The_motor_follows_the_robot(float speed, float volume)
    {
        var ear = new Ear("motor");
        ear.Sounds.Motors.Speed = speed;
        Assert.Equal(volume, ear.Seconds(2), 0.01);
        ear.Sounds.Paused = true;
        Assert.Equal(0, ear.Seconds(0.5f), 0.001);
    }

    [Fact]
    public void Only_the_two_nearest_robots_are_heard()
    {
        var ear = new Ear("motor");
        // Tells the places anew in each of 180 frames, so that the levels have three seconds to
        // settle. Robots left out of a later call are no longer moved and must fall silent.
        void Drive(params Place[] places)
        {
            for (int frame = 0; frame < 180; frame++)
            {
                for (int i = 0; i < places.Length; i++) ear.Sounds.Others.Move(i, places[i], 1);
                ear.Seconds(1 / 60f);
            }
        }
        // The 0.7 is the motor's volume at full speed, as in the test above; one robot comes to
        // 0.21 a side.
        float one = 0.7f * 0.6f / 2;
        // The farthest robot stands in the middle of the list, so the choice must go by distance
        // and not by order. Two at 0.21 make 0.42.
        Drive(new(2, 0), new(4, 0), new(2, 0));
        Assert.Equal(2 * one, ear.Heard.Left, 0.01);
        Drive(new Place(2, MathF.PI / 2));
        Assert.Equal(0.3 * one, ear.Heard.Left, 0.01);
        Assert.Equal(one, ear.Heard.Right, 0.01);
        Drive(new Place(11, 0));
        Assert.Equal(0, ear.Heard.Left);
    }

    [Fact]
    public void Warnings_come_once_and_again_only_after_a_change()
    {
        var warnings = ear.Sounds.Warnings;
        // Counts the starts of a sound, as changes from silent to playing between frames. One that
        // already plays in the first frame counts as well. Health is told in each frame, or not at
        // all if no function is given.
        int Count(string name, float seconds, Func<int, float>? health = null)
        {
            int times = 0;
            bool before = false;
            for (int i = 0; i < seconds * 60; i++)
            {
                if (health is not null) warnings.Health(health(i));
                ear.Seconds(1 / 60f);
                bool now = ear.Sounds.IsPlaying(name);
                if (now && !before) times++;
                before = now;
            }
            return times;
        }
        int Heat(float heat)
        {
            warnings.Heat(heat);
            return Count("heat_warning", 1.5f);
        }
        // After the warning at 0.81, a fall to 0.75 is too small to allow another, so 0.9 stays
        // silent. The fall to 0.6 does allow it, and the next 0.9 warns.
        Assert.Equal([1, 0, 0, 0, 1], new[] { 0.81f, 0.75f, 0.9f, 0.6f, 0.9f }.Select(Heat));

        Assert.Equal(0, Count("low_health", 5, health: _ => 0.5f));
        Assert.Equal(3, Count("low_health", 20, health: _ => 0.3f));
        Assert.Equal(0, Count("low_health", 5, health: _ => 0));
        // Further hits don't hurry it, and where health isn't told, as under a lock, it is silent
        Assert.Equal(1, Count("low_health", 3, health: frame => 0.3f - 0.01f * (frame / 30)));
        Assert.Equal(0, Count("low_health", 10));
        ear.Sounds.Play("lose");
        // This is the 0.25 told last, so nothing has changed that would bring the warning back
        // after "lose".
        Assert.Equal(0, Count("low_health", 10, health: _ => 0.3f - 0.01f * 5));
        ear.Sounds.Paused = true;
        // Health does change here, to 0.2, so the silence is due to the pause.
        Assert.Equal(0, Count("low_health", 10, health: _ => 0.2f));
    }

    [Fact]
    public void Low_health_is_said_as_soon_as_hits_leave_room_for_it()
    {
        bool SoundsAfter(float seconds, bool underFire)
        {
            for (int frame = 0; frame < seconds * 60; frame++)
            {
                ear.Sounds.Warnings.Health(0.3f);
                // A hit every 15 frames, four a second, leaves the warning no gap.
                if (underFire && frame % 15 == 0) ear.Sounds.Play("hit_front");
                ear.Seconds(1 / 60f);
            }
            return ear.Sounds.IsPlaying("low_health");
        }
        Assert.False(SoundsAfter(2, underFire: true));
        // Goes on from the state above: the warning held back under fire must come within a second
        // of the last hits.
        Assert.True(SoundsAfter(1, underFire: false));
    }
}
