using System.Collections;

namespace Pelagon.TesterGUI;

/// <summary>A ring buffer: when it is full, each new element replaces the oldest one. Index 0 is the oldest element.</summary>
public class Buffer<T>(int length) : IReadOnlyList<T>
{
    readonly T[] _buffer = new T[length];
    int _writeIndex;

    public int Count { get; private set; }
    public T? LastAddeValue { get; private set; }

    public T this[int index] => _buffer[((Count == length ? index + _writeIndex : index) % length + length) % length];

    public void Add(T value)
    {
        _buffer[_writeIndex] = LastAddeValue = value;
        (_writeIndex, Count) = ((_writeIndex + 1) % length, Math.Min(Count + 1, length));
    }

    public void Clear() => _writeIndex = Count = 0;

    public IEnumerator<T> GetEnumerator() => Enumerable.Range(0, Count).Select(index => this[index]).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
