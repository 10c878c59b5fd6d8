namespace Wemble.Ui;

/// <summary>What a row of the inbox shows, and what its buttons call.</summary>
public interface IInboxElementData;

/// <summary>A row of the inbox's message tab. It is as wide as the tab, and as high as what it builds from its data.</summary>
public abstract class InboxElement<TData> : View where TData : IInboxElementData?
{
    public TData Data { get; private set; } = default!;

    public void Setup(TData data)
    {
        Data = data;
        Rebuild();
    }
}
