namespace MLib;

/// <param name="sort">Members stand in the order of their keys.</param>
public delegate string? StrDictToJsonDelegate(Dictionary<string, string>? table, bool sort);
