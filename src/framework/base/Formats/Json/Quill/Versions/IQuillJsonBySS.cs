namespace KXFrameWork.Interface.IOC;

/// <summary>Serves <see cref="QuillJsonVersion.SS"/>.</summary>
public interface IQuillJsonBySS : IQuillJson;
