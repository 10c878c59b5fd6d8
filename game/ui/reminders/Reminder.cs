namespace Wemble.Ui;

/// <summary>
/// One kind of reminder, for which at most one notification is scheduled. Its id is saved, so that the game can cancel the notification
/// after a restart.
/// </summary>
/// <param name="Key">SAVE: the key under which the id is saved.</param>
public readonly record struct Reminder(string Key)
{
    /// <summary>The id of the last scheduled notification, or <see cref="NotificationHelper.None"/>.</summary>
    public int NotificationId => Run.Current.Get<Prefs>().Int(Key, NotificationHelper.None);

    /// <summary>Cancels the old notification and saves the id of the new one.</summary>
    /// <param name="newId">The result of one of the methods in <see cref="NotificationHelper"/>.</param>
    public void Replace(int newId)
    {
        if (newId == NotificationId) return;
        NotificationHelper.CancelNotification(NotificationId);
        Run.Current.Get<Prefs>().Set(Key, newId);
        Run.Current.Get<Prefs>().Save();
    }

    public void Cancel() => Replace(NotificationHelper.None);
}
