namespace KXFrameWork.Interface.IOC;

/// <summary>Serves <see cref="QuillJsonVersion.ORG_UNICODE_FIXED"/>.</summary>
public interface IQuillJsonV1 : IQuillJson;
