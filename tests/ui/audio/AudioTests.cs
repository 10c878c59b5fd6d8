using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Ui.Audio;

public sealed class AudioTests : IDisposable
{
    readonly Run run = new(new() { Strict = true });
    readonly Run.Entered here;
    readonly List<string> heard = [];

    public AudioTests()
    {
        here = run.Enter();
        run.Get<Sounds>().Played += heard.Add;
    }

    public void Dispose()
    {
        here.Dispose();
        run.Dispose();
    }

    [Fact]
    public void EveryMemberOfTheLibraryHasASound()
    {
        foreach (var member in Enum.GetValues<AudioLibrary>()) PlindoAudio.Play(member);
        Assert.Equal(114, heard.Distinct().Count());
        Assert.Empty(run.Log);
    }

    [Fact]
    public void AStepsSoundIsTheLibrarysSoundOfTheSameName() =>
        Assert.All(Enum.GetValues<TaskSounds>(), sound => Assert.Equal(sound.ToString(), ((AudioLibrary)sound).ToString()));

    [Fact]
    public void ADelayCountsGameTime()
    {
        run.Clock.Scale = .5;
        PlindoAudio.Play(AudioLibrary.COINS, delay: .5f);
        run.Play(seconds: .9);
        Assert.Empty(heard);
        run.Play(seconds: .2);
        Assert.Equal(["COINS"], heard);
    }

    [Fact]
    public void MutedSoundsStaySilentUntilTheyAreSwitchedOn()
    {
        PlindoAudio.MuteSFX();
        PlindoAudio.Play(AudioLibrary.STAR);
        Assert.Empty(heard);
        PlindoAudio.UnMuteSFX();
        PlindoAudio.Play(AudioLibrary.STAR);
        Assert.Equal(["STAR"], heard);
    }

    [Fact]
    public void MapMusicRisesFromSilenceWhereItWasStopped()
    {
        var map = run.Get<Music>().Of("map");
        PlindoMusic.PlayMusicMeta(1);
        run.Play(seconds: 5);
        PlindoMusic.StopMusicMeta();
        run.Play(seconds: .3);
        PlindoMusic.PlayMusicMeta(1);
        Assert.Equal(0, map.Volume);
        Assert.Equal(5, map.Place, 1e-6);
        run.Play(seconds: 1);
        Assert.Equal(1, map.Volume);
        Assert.True(map.IsPlaying);
    }

    [Fact]
    public void AnEveningHasItsOwnTuneOnTheMap()
    {
        PlindoMusic.PlayMusicMeta(1);
        run.Clock.Shift(TimeSpan.FromHours(12));
        PlindoMusic.PlayMusicMeta(1);
        run.Play(seconds: 1);
        Assert.False(run.Get<Music>().Of("map").IsPlaying);
        Assert.True(run.Get<Music>().Of("map-evening").IsPlaying);
    }

    [Theory]
    [InlineData(DifficultyUi.Normal, ItemType.Crate, "level-flow")]
    [InlineData(DifficultyUi.Normal, ItemType.Frog, "level-play")]
    [InlineData(DifficultyUi.Super, ItemType.Frog, "level-hard")]
    public void ALevelsTuneFitsIt(DifficultyUi difficulty, ItemType target, string tune)
    {
        var level = new LevelRuntimeModel { DifficultyUi = difficulty };
        level.LevelTargets.Add(new(target, MatchType.None, 5));
        Assert.Equal(tune, TuneChoice.ForLevel(level));
    }
}
