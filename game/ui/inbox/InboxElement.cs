namespace Wemble.Ui;

/// <summary>The data of a row in the inbox: its texts, and the methods that its buttons call.</summary>
public interface IInboxElementData;

/// <summary>A row in the message tab of the inbox. It is as wide as the tab, and as high as its content needs.</summary>
public abstract class InboxElement<TData> : View where TData : IInboxElementData?
{
    public TData Data { get; private set; } = default!;

    public void Setup(TData data)
    {
        Data = data;
        Rebuild();
    }
}
