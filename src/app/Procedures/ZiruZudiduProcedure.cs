namespace RV58;

/// <summary>Where films are made. It never ends.</summary>
public sealed class ZiruZudiduProcedure() : GameProcedure("摄影棚", "开始摄影棚");
