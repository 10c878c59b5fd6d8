using Wemble.Board;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Ui.Audio;

public sealed class AudioTests : InsideRun
{
    readonly List<string> heard = [];

    public AudioTests()
    {
        Run.Get<Sounds>().Played += heard.Add;
    }

    [Fact]
    public void EveryMemberOfTheLibraryHasASound()
    {
        foreach (var member in Enum.GetValues<AudioLibrary>()) PlindoAudio.Play(member);
        Assert.Equal(Enum.GetNames<AudioLibrary>().Order(), heard.Distinct().Order());
        Assert.Empty(Run.Log);
    }

    [Fact]
    public void SoundsOfStoryStepsHaveTheSameNamesAsInTheLibrary() =>
        Assert.All(Enum.GetValues<TaskSounds>(), sound => Assert.Equal(sound.ToString(), ((AudioLibrary)sound).ToString()));

    [Fact]
    public void DelayOfASoundUsesGameTime()
    {
        Run.Clock.Scale = .5;
        PlindoAudio.Play(AudioLibrary.COINS, delay: .5f);
        Run.Play(seconds: .9);
        Assert.Empty(heard);
        Run.Play(seconds: .2);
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
    public void MapMusicContinuesWhereItWasStoppedAndFadesIn()
    {
        var map = Run.Get<Music>().Of("map");
        PlindoMusic.PlayMusicMeta(1);
        Run.Play(seconds: 5);
        PlindoMusic.StopMusicMeta();
        Run.Play(seconds: .3);
        PlindoMusic.PlayMusicMeta(1);
        Assert.Equal(0, map.Volume);
        Assert.Equal(5, map.Position, 1e-6);
        Run.Play(seconds: 1);
        Assert.Equal(1, map.Volume);
        Assert.True(map.IsPlaying);
    }

    [Fact]
    public void TheMapHasAnotherTuneInTheEvening()
    {
        PlindoMusic.PlayMusicMeta(1);
        Run.Clock.Shift(TimeSpan.FromHours(12));
        PlindoMusic.PlayMusicMeta(1);
        Run.Play(seconds: 1);
        Assert.False(Run.Get<Music>().Of("map").IsPlaying);
        Assert.True(Run.Get<Music>().Of("map-evening").IsPlaying);
    }

    [Theory]
    [InlineData(DifficultyUi.Normal, ItemType.Crate, "level-flow")]
    [InlineData(DifficultyUi.Normal, ItemType.Frog, "level-play")]
    [InlineData(DifficultyUi.Super, ItemType.Frog, "level-hard")]
    public void TuneOfALevelDependsOnItsDifficultyAndTargets(DifficultyUi difficulty, ItemType target, string tune)
    {
        var level = new LevelRuntimeModel { DifficultyUi = difficulty };
        level.LevelTargets.Add(new(target, MatchType.None, 5));
        Assert.Equal(tune, TuneChoice.ForLevel(level));
    }
}
