using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public class SystemLanguageTests
{
    [Theory]
    [InlineData("LANG=en_US.UTF-8", true)]
    [InlineData("LANG=en_GB@euro", true)]
    [InlineData("LANG=fa_IR", false)]
    [InlineData("LANG=de_DE.UTF-8", false)]
    [InlineData("", false)]
    [InlineData("LANG=", false)]
    [InlineData("LANG=C", false)]
    [InlineData("LANG=C LANGUAGE=en", false)]
    [InlineData("LANG=de_DE.UTF-8 LANGUAGE=en_GB:de", true)]  // German dates, English texts
    [InlineData("LANG=en_US.UTF-8 LANGUAGE=fa", false)]
    [InlineData("LC_ALL=en_US LANG=fa_IR", true)]
    [InlineData("LC_MESSAGES=fa_IR LANG=en_US", false)]
    public void LanguageIsReadFromTheVariablesOfLinux(string variables, bool isEnglish)
    {
        var all = variables.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(variable => variable.Split('='))
            .ToDictionary(pair => pair[0], pair => pair[1]);
        Assert.Equal(isEnglish, SystemLanguage.IsEnglishOnLinux(all.GetValueOrDefault));
    }
}
