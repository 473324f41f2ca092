/*
 * Checks the limits of the bounded queue and of the object pool.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class ContainerTests
{
    [Fact]
    public void A_full_queue_drops_its_oldest()
    {
        var queue = new ThreadSafeQueue<int>();
        for (int i = 1; i <= 150; i++) queue.Enqueue(i);
        // Of 1 to 150 the 101 values from 50 on remain; an empty queue gives 0.
        Assert.Equal((101, 50, 50, 51), (queue.Size, queue.Peek(), queue.Dequeue(), queue.Peek()));
        queue.Clear();
        Assert.Equal((0, 0), (queue.Peek(), queue.Dequeue()));
    }

    [Fact]
    public void A_pool_sets_up_what_is_new_and_resets_what_comes_back()
    {
        var pool = new ObjectPool<List<string>>(1, list => list.Add("reset"), list => list.Add("new"));
        pool.Store(pool.New());
        Assert.Equal(["new", "reset"], pool.New());
        // The pool is empty again, so this list is made anew and was never reset.
        Assert.Equal(["new"], pool.New());
    }
}
