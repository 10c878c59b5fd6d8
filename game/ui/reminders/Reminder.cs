namespace Wemble.Ui;

/// <summary>The place of one reminder: it keeps the id under its key, so that a later run can cancel it.</summary>
public readonly record struct Reminder(string Key)
{
    public int Id => Run.Current.Get<Prefs>().Int(Key, NotificationHelper.None);

    /// <summary>Cancels the one that was here.</summary>
    /// <param name="id">From <see cref="NotificationHelper"/>.</param>
    public void Replace(int id)
    {
        if (id == Id) return;
        NotificationHelper.CancelNotification(Id);
        Run.Current.Get<Prefs>().Set(Key, id);
        Run.Current.Get<Prefs>().Save();
    }

    public void Cancel() => Replace(NotificationHelper.None);
}
