namespace Borvane.Game.Core;

/// <summary>Holds the newest entries; a full one forgets its oldest.</summary>
public sealed class CircularBuffer<T>(int size)
{
    private readonly T[] buffer = new T[size];
    private int head;
    private int tail;

    public int Count { get; private set; }

    /// <summary>Counted from the oldest.</summary>
    public T this[int index]
    {
        get => buffer[Place(index)];
        set => buffer[Place(index)] = value;
    }

    public void Enqueue(T item)
    {
        buffer[head] = item;
        head = (head + 1) % buffer.Length;
        if (Count == buffer.Length)
            tail = (tail + 1) % buffer.Length;
        else
            Count++;
    }

    public T Dequeue()
    {
        var oldest = Peek();
        tail = (tail + 1) % buffer.Length;
        Count--;
        return oldest;
    }

    public T Peek() => Count > 0 ? buffer[tail] : throw new InvalidOperationException("Buffer is empty.");

    public void Clear()
    {
        head = 0;
        tail = 0;
        Count = 0;
    }

    private int Place(int index) =>
        (uint)index < (uint)Count ? (tail + index) % buffer.Length : throw new IndexOutOfRangeException($"Index {index} is outside of the {Count} elements.");
}
