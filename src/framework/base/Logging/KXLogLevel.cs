/*
 * Ranks levels by rising severity; the order matters, as code compares them.
 */
namespace KXFrameWork.Common;

public enum KXLogLevel
{
    Trace,
    Debug,
    Info,
    Warn,
    Error,
    Fatal,
}
