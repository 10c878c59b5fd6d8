using Wemble.Ui;

namespace Wemble.Tests.Ui;

public sealed class ChoiceTests : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void LanguageAndSoundStayAsThePlayerChoseThem()
    {
        for (int start = 0; start < 2; start++)
        {
            using var run = new Run(new() { Strict = true, Data = folder });
            using var here = run.Enter();
            Game.Prepare(run);
            Assert.Equal(start == 0, run.Get<Music>().On && run.Get<Reading>().RightToLeft);
            TranslationUtil.SetEnglish();
            AppSettingPref.SetMusic(false);
        }
    }
}
