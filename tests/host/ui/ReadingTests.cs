namespace Wemble.Tests.Host;

public class ReadingTests
{
    [Theory]
    [InlineData("12:05, 60%", "۱۲:۰۵, ۶۰٪")]
    [InlineData("1,234,567 ۸۹,۰۰۰", "۱٬۲۳۴٬۵۶۷ ۸۹٬۰۰۰")]
    [InlineData("3 <color=#E53935>20</color> coins2", "۳ <color=#E53935>۲۰</color> coins2")]
    [InlineData("از http://10.0.0.7:7350 تا 7", "از http://10.0.0.7:7350 تا ۷")]
    public void DigitsAreLocalisedExceptInAddressesCodesAndMarkup(string words, string shown)
    {
        var reading = new Reading();
        Assert.Equal(words, reading.WithLocalDigits(words));
        reading.RightToLeft = true;
        Assert.Equal(shown, reading.WithLocalDigits(words));
    }
}
