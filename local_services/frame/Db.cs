using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>
/// SQL inside a transaction. Whatever stands in the holes of <c>$"…"</c> travels as a parameter, never as SQL. Moments are stored as
/// Unix milliseconds, enumerations and bools as numbers. A row is read as one value, or as a record whose members follow the columns.
/// </summary>
sealed class Db(SqliteConnection connection)
{
    /// <summary>Whoever asks must not fill the disk: a text that may be longer is a <see cref="LongText"/>.</summary>
    public const int LongestText = 512;

    /// <returns>How many rows have changed.</returns>
    public int Run(FormattableString sql)
    {
        using var command = Command(sql);
        return command.ExecuteNonQuery();
    }

    /// <returns>The new row's id.</returns>
    public long Insert(FormattableString sql)
    {
        Run(sql);
        return One<long>($"select last_insert_rowid()");
    }

    /// <summary>The first row; without one null, or 0.</summary>
    public T? One<T>(FormattableString sql) => All<T>(sql).FirstOrDefault();

    public bool Any(FormattableString sql)
    {
        using var command = Command(sql);
        return command.ExecuteScalar() != null;
    }

    public List<T> All<T>(FormattableString sql)
    {
        using var command = Command(sql);
        using var rows = command.ExecuteReader();
        var all = new List<T>();
        while (rows.Read()) all.Add((T)Row(typeof(T), rows)!);
        return all;
    }

    /// <summary>For migrations: several statements without values.</summary>
    public void Script(string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(FormattableString sql)
    {
        var command = connection.CreateCommand();
        object[] names = [.. sql.GetArguments().Select((value, i) => command.Parameters.AddWithValue($"@p{i}", Stored(value)).ParameterName)];
        command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, names);
        return command;
    }

    static object Stored(object? value) => value switch
    {
        null => DBNull.Value,
        DateTimeOffset moment => moment.ToUnixTimeMilliseconds(),
        string text => Within(text, LongestText),
        LongText(var text, var most) => Within(text, most),
        _ => value,
    };

    static string Within(string text, int most) => text.Length <= most ? text : throw new Refusal(413, "Server/TooLarge");

    static object? Row(Type type, SqliteDataReader row)
    {
        if (IsOneValue(Nullable.GetUnderlyingType(type) ?? type)) return Value(type, row.GetValue(0));
        var constructor = type.GetConstructors().First(constructor => constructor.GetParameters().Length == row.FieldCount);
        return constructor.Invoke([.. constructor.GetParameters().Select((member, i) => Value(member.ParameterType, row.GetValue(i)))]);
    }

    static bool IsOneValue(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(byte[]) || type == typeof(DateTimeOffset);

    static object? Value(Type type, object stored)
    {
        if (stored is DBNull) return type.IsValueType ? Activator.CreateInstance(type) : null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(DateTimeOffset)) return DateTimeOffset.FromUnixTimeMilliseconds((long)stored);
        return type.IsEnum ? Enum.ToObject(type, stored) : Convert.ChangeType(stored, type, CultureInfo.InvariantCulture);
    }
}
