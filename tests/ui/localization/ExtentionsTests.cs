using Wemble.Ui;

namespace Wemble.Tests.Ui;

public sealed class ExtentionsTests : InsideRun
{
    [Theory]
    [InlineData(RewardType.InfiniteHeart, 90, false, "1 ساعت")]
    [InlineData(RewardType.InfiniteBomb, 59, false, "59 دقیقه")]
    [InlineData(RewardType.InfiniteHeart, 90, true, "1")]
    [InlineData(RewardType.Coin, 12500, false, "12,500")]
    [InlineData(RewardType.CollectableCurrency, 12500, false, "12500")]
    public void AnAmountIsShownAsShortText(RewardType type, int value, bool numbersOnly, string words) =>
        Assert.Equal(words, Extentions.GetText(new(type, value), numbersOnly, seperators: true));

    [Theory]
    [InlineData(29 * 3600, "1 روز")]
    [InlineData(3600, "1 ساعت")]
    [InlineData(3599, "59 دقیقه")]
    [InlineData(30, "30 ثانیه")]
    public void RemainingTimeIsShownInItsLargestUnit(int seconds, string words) =>
        Assert.Equal(words, Extentions.GetRemainingTime(TimeSpan.FromSeconds(seconds)));

    [Fact]
    public void EachDayOfAMonthHasItsOwnWord()
    {
        Assert.Equal(30, Enumerable.Range(1, 30).Select(Extentions.ToOrdinalStr).Distinct().Count());
        Assert.Equal("بیست و سوم", Extentions.ToOrdinalStr(23));
        Assert.Throws<NotImplementedException>(() => Extentions.ToOrdinalStr(31));
    }
}
