namespace QinglanValley;

/// <summary>Among which windows one stands.</summary>
public enum UIWindowType
{
    WindowNormal,
    /// <summary>Over all others: short messages.</summary>
    WindowTop,
    WindowModel,
}
