/*
 * Answers the medicine, register and login calls with ready-made replies that check and store
 * nothing. The constructor prepares a SQLite file in the temp folder, runs the table script once
 * and closes the connection again. The path stays in Database, so later code must open a
 * connection of its own.
 */
using Microsoft.Data.Sqlite;
using MLib.Files;

namespace K7.FakeServer;

/// <summary>The game behind <see cref="FakeService"/>, with a database for whoever goes on from here.</summary>
public sealed class GameCtrl : KXSingleton<GameCtrl>
{
    /// <summary>
    /// IF NOT EXISTS keeps the data of earlier runs, but a column changed here won't reach a file
    /// that already has the table. The CURRENT_TIMESTAMP defaults act on insert, so an update has
    /// to set UpdateAt itself.
    /// </summary>
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS ZelUser (
            Id INTEGER PRIMARY KEY AUTOINCREMENT, UserName VARCHAR(100) UNIQUE, PassWord VARCHAR(100), Token VARCHAR(100),
            LastLogin DATETIME, LastLogout DATETIME, CreateAt DATETIME DEFAULT CURRENT_TIMESTAMP, UpdateAt DATETIME DEFAULT CURRENT_TIMESTAMP);
        CREATE INDEX IF NOT EXISTS ZelUser_Token ON ZelUser (Token);
        CREATE INDEX IF NOT EXISTS ZelUser_CreateAt ON ZelUser (CreateAt);
        CREATE TABLE IF NOT EXISTS Account (
            Id INTEGER PRIMARY KEY AUTOINCREMENT, UserName VARCHAR(100) UNIQUE, UserId INTEGER UNIQUE DEFAULT 0,
            Yuanbao INTEGER DEFAULT 0, Yushi INTEGER DEFAULT 0, Yinliang INTEGER DEFAULT 0,
            LastLoginAt DATETIME, CreateAt DATETIME, UpdateAt DATETIME);
        CREATE INDEX IF NOT EXISTS Account_Money ON Account (Yuanbao, Yushi, Yinliang);
        CREATE INDEX IF NOT EXISTS Account_LastLoginAt ON Account (LastLoginAt);
        """;

    public GameCtrl()
    {
        // SQLite creates a missing file but not its folder, so the folder must be there before
        // Open.
        Database = PlatformAware.InTemp("sqlite/fakeserver.db").CreateDirForFile();
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = Database }.ToString());
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = Tables;
        command.ExecuteNonQuery();
    }

    public string Database { get; }

    /// <summary>
    /// The amounts are fixed, whatever the medicine: role "A" with "B" gives "A使用药剂B成功".
    /// </summary>
    public SMsgUseMedecine UseMedecine(CMsgUseMedecine input) =>
        new() { Msg = input.RoleKey + "使用药剂" + input.MedKey + "成功", DeltaHp = 50, DeltaMp = 50, DeltaNuqi = 1 };

    public SMsgRegister Register(CMsgRegister input)
    {
        // The text goes in as an argument, so braces in a user name aren't read as placeholders.
        Mini.Success("{0}", "收到注册消息，账号" + input.Username);
        return new();
    }

    public SMsgLogin Login(CMsgLogin input)
    {
        Mini.Success("{0}", "收到登录消息，账号" + input.Username);
        return new();
    }
}
