using System.Collections;

namespace MLib;

/// <param name="sort">Members stand in the order of their keys.</param>
public delegate string? IListToJsonDelegate(IList? list, bool sort);
