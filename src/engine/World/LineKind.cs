/*
 * Ranks console lines for Filter and indexes withStack, so reordering changes both.
 */
namespace Engine;

public enum LineKind { Error, Assert, Warning, Info, Exception }
