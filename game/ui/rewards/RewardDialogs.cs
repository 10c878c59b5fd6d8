using Wemble.Host;

namespace Wemble.Ui;

/// <summary>The dialogs of this folder, by their paths.</summary>
static class RewardDialogs
{
    public static void Register(Templates templates)
    {
        templates.Register(GiftUnpackerPopup.Path, o => o.Add(new GiftUnpackerPopup()));
        templates.Register(RewardPopup.Path, o => o.Add(new RewardPopup()));
        templates.Register(RewardControllerPopup.Path, o => o.Add(new RewardControllerPopup()));
    }
}
