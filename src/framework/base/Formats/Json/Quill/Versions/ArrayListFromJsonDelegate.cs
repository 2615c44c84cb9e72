/*
 * Signature of a replaceable reader of JSON lists; null is allowed both ways.
 */
using System.Collections;

namespace MLib;

public delegate ArrayList? ArrayListFromJsonDelegate(string? json);
