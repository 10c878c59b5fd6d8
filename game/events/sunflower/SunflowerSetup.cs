using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Events;

static class SunflowerSetup
{
    const FeaturesType Me = FeaturesType.Sunflower;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoSunflowerPopup>(InfoSunflowerPopup.Path);
        run.Get<LevelScene>().Built += JoinLevel;
    }

    /// <summary>Its gift is looked for at the height that it has just reached.</summary>
    static void JoinLevel(LevelParts parts)
    {
        parts.Stakes.WinSteps.Add(Me, () => new SunflowerTutorialStep());
        parts.Stakes.WinSteps.Add(Me, () => new SunflowerIncreaseStep());
        parts.Stakes.WinSteps.Add(Me, () => new SunflowerShowReward(Run.Current.Get<EventSunflowerLogic>()));
    }
}
