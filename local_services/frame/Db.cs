using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>
/// Runs SQL inside a transaction. The values in the braces of <c>$"…"</c> are passed as parameters, never as a part of the SQL. Dates are
/// stored as Unix milliseconds, enumerations and bools as numbers. A row is read as a single value, or as a record with a member for each
/// column.
/// </summary>
sealed class Db(SqliteConnection connection)
{
    /// <summary>
    /// Longer texts are refused, so that no caller can fill the disk. Pass a <see cref="LongText"/> if a text may be longer.
    /// </summary>
    public const int MaxTextLength = 512;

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

    /// <returns>The first row. If there is none: null, or 0 for numbers.</returns>
    public T? One<T>(FormattableString sql) => All<T>(sql).FirstOrDefault();

    public bool Any(FormattableString sql)
    {
        using var command = Command(sql);
        return command.ExecuteScalar() != null;
    }

    public List<T> All<T>(FormattableString sql)
    {
        using var command = Command(sql);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add((T)ReadRow(typeof(T), reader)!);
        return rows;
    }

    /// <summary>Runs several statements without parameters, as in migrations.</summary>
    public void Script(string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(FormattableString sql)
    {
        var command = connection.CreateCommand();
        object[] parameterNames = new object[sql.ArgumentCount];
        for (int i = 0; i < parameterNames.Length; i++)
        {
            string name = $"@p{i}";
            command.Parameters.AddWithValue(name, ToStored(sql.GetArgument(i)));
            parameterNames[i] = name;
        }
        // Replace each value in the text by the name of its parameter.
        command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, parameterNames);
        return command;
    }

    static object ToStored(object? value) => value switch
    {
        null => DBNull.Value,
        DateTimeOffset moment => moment.ToUnixTimeMilliseconds(),
        string text => CheckLength(text, MaxTextLength),
        LongText(var text, var maxLength) => CheckLength(text, maxLength),
        _ => value,
    };

    static string CheckLength(string text, int maxLength) => text.Length <= maxLength ? text : throw new Refusal(413, "Server/TooLarge");

    static object? ReadRow(Type type, SqliteDataReader row)
    {
        if (IsSingleValue(Nullable.GetUnderlyingType(type) ?? type)) return FromStored(type, row.GetValue(0));
        var constructor = type.GetConstructors().First(constructor => constructor.GetParameters().Length == row.FieldCount);
        return constructor.Invoke([.. constructor.GetParameters()
            .Select((parameter, i) => FromStored(parameter.ParameterType, row.GetValue(i)))]);
    }

    static bool IsSingleValue(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(byte[]) || type == typeof(DateTimeOffset);

    static object? FromStored(Type type, object stored)
    {
        if (stored is DBNull) return type.IsValueType ? Activator.CreateInstance(type) : null;  // 0 for "int", null for "int?"
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(DateTimeOffset)) return DateTimeOffset.FromUnixTimeMilliseconds((long)stored);
        return type.IsEnum ? Enum.ToObject(type, stored) : Convert.ChangeType(stored, type, CultureInfo.InvariantCulture);
    }
}
