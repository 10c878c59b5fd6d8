using System.Numerics;

namespace Wemble.Map;

/// <summary>Several items that always have the same state. Only the group is paid for and saved, not its members.</summary>
public sealed class MapItemGroup(MapItemConfig config, List<BaseMapItem> items) : BaseMapItem(config)
{
    /// <summary>The middle of all members.</summary>
    public override Vector3 Place => items.Aggregate(Vector3.Zero, (sum, item) => sum + item.Place) / items.Count;

    public override void Init()
    {
        foreach (var item in items)
        {
            item.Config.SaveKeyName = Config.SaveKeyName;  // so the member loads the group's saved state
            item.Touch = Touch;
            item.Init();
        }
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation) =>
        items.ForEach(item => item.UpdateSelectedItem(index, playWithAnimation));

    public override void SetStateForFirstTime(int index) => items.ForEach(item => item.SetStateForFirstTime(index));
    public override void Bounce() => items.ForEach(item => item.Bounce());
    public override void OnItemAnimationFinished(Action callback) => items.ForEach(item => item.OnItemAnimationFinished(callback));
    public override void SelectingProcessStarted() => items.ForEach(item => item.SelectingProcessStarted());
    public override void OnStateChanged() => items.ForEach(item => item.OnStateChanged());

    public override void ResetState()
    {
        items.ForEach(item => item.ResetState());
        LoadLastState();
    }
}
