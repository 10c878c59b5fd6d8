using Wemble.Online;
using Wemble.Stage;

namespace Wemble.Tests.Splash;

public class FirstFrameTests : InsideRun
{
    [Fact]
    public void AccountAndPaymentsStartOnlyAfterTheFirstFrame()
    {
        Run.WithServer();
        Run.Get<FirstFrame>().PostponeOtherWork();
        Game.Prepare(Run);
        Run.Play(seconds: 1);
        Assert.Equal((0, null), (RequestsTo("sign"), MainContainer.PurchaseHandler));
        Until("the server has let the game in", () =>
        {
            Run.Get<FirstFrame>().RunNextWork();
            return JwtUtility.IsConnected;
        }, atMost: 1);
        Assert.NotNull(MainContainer.PurchaseHandler);
    }
}
