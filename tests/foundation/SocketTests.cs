using static Wemble.Foundation.FeaturesType;

namespace Wemble.Tests.Foundation;

public class SocketTests
{
    [Fact]
    public void PlugsAreCalledInTheSocketsOrder()
    {
        var socket = new Socket<Func<string?>>(Tournament, HotStreak, SeasonPass);
        socket.Add(Sunflower, () => "unnamed, high number");
        socket.Add(InstaHeart, () => "unnamed, low number");
        socket.Add(SeasonPass, () => "pass");
        socket.Add(HotStreak, () => "streak 1");
        socket.Add(Tournament, () => null);
        socket.Add(Tournament, () => "tournament");
        socket.Add(HotStreak, () => "streak 2");
        Assert.Equal(["tournament", "streak 1", "streak 2", "pass", "unnamed, low number", "unnamed, high number"], socket.GetAll());
    }
}
