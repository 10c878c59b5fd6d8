using Wemble.Ui;

namespace Wemble.Tests.Ui;

public sealed class ChoiceTests : InFolder
{
    [Fact]
    public void LanguageAndSoundStayAsThePlayerChoseThem()
    {
        for (int start = 0; start < 2; start++) Play(run =>
        {
            Assert.Equal(start == 0, run.Get<Music>().On && run.Get<Reading>().RightToLeft);
            TranslationUtil.SetEnglish();
            AppSettingPref.SetMusic(false);
            run.Step();
        });
    }
}
