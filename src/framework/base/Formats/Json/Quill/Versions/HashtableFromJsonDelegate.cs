/*
 * Signature of a replaceable reader of JSON objects; null is allowed both ways.
 */
using System.Collections;

namespace MLib;

public delegate Hashtable? HashtableFromJsonDelegate(string? json);
