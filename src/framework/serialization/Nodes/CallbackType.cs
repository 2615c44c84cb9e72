/*
 * Tells apart the moments before and after writing and reading.
 */
namespace KXProtoBuf;

public enum CallbackType
{
    BeforeSerialize = 0,
    AfterSerialize = 1,
    BeforeDeserialize = 2,
    AfterDeserialize = 3,
}
