# The greenhouse is marked out of twenty, and the night watch falls asleep.

day 4 "Under Glass" areas=5,13 stars=9
  reward 30 Coin=80
  reward 60 Rake=1
  reward 100 InfiniteHeart=30 Pinwheel=1

marks
  marks-toranj            6.9,-2.2
  marks-mahmonir          7.4,-4
  marks-niloo             8.6,-4.8
  marks-view              7,-3.4
  shards-rainbow          5.2,-.7
  shards-view             3.8,-1.6
  shards-toranj           2.4,-.7
  shards-agha             4.6,-3.3
  shards-view-2           4.8,-1
  glasshouse-ladder-van   7.8,-4.4
  glasshouse-view         6.6,-3
  glasshouse-toranj       5.6,-.6
  glasshouse-uncle        7.2,-1.9
  glasshouse-mahmonir     9.8,-6.6
  glasshouse-nana         2.4,-1
  glasshouse-uncle-2      7.9,-4.6,1.5
  glasshouse-chips        6.6,-5,1.8
  glasshouse-ladder-van-2 7.8,0
  glasshouse-uncle-3      7.9,-.2,1.5
  glasshouse-ladder-van-3 12.8,0
  glasshouse-uncle-4      12.6,0,1.5
  glasshouse-screw        2.8,-.2
  glasshouse-screw-from   2.8,-.2,2.6
  glasshouse-melon        7.8,-2.4,2.3
  glasshouse-uncle-5      7.8,-2.4
  glasshouse-uncle-from   9,-.6
  orange-view             15.2,-3
  orange-toranj           15.3,-.9
  orange-driver           16.5,-4.6
  orange-view-2           10.4,-4.6
  orange-toranj-2         8.6,-4
  orange-driver-2         11.6,-5.8
  orange-taxi             15,5
  beds-view               4.8,-1.6
  beds-toranj             2.6,-1
  beds-mahmonir           7.4,-3.2
  beds-niloo              3.6,.7
  beds-harir              6.1,-1.5,.45
  beds-cat                4.1,-1.5,.45
  beds-view-2             4.9,-1.6
  garlic-view             9,-3
  garlic-toranj           7.9,-1.7
  garlic-hazelnut         8.3,-3.2
  garlic-nana             8.3,-4.8
  garlic-held-garlic      7.9,-1.7,2.5
  garlic-1                9,-2.6,.2
  garlic-2                10,-2.2,.3
  garlic-3                9.4,-1.8,.2
  garlic-4                8.3,-3.2,1.45
  watch-sack              8,-2.1,.25
  watch-view              7.4,-2.6
  watch-toranj            7.4,-1.8
  watch-hazelnut          8.3,-2.7
  watch-niloo             7.4,-3.8
  watch-mahmonir          8.4,-5.2
  watch-agha              5.8,-.6
  watch-puff              7.9,-2.3

marks map=lakeside
  orange-view-3      14,8
  orange-view-4      15.4,8
  orange-toranj-3    13.4,7.5,.3
  orange-toranj-from 17,7.6
  orange-driver-3    15.6,7.4
  orange-driver-from 18,8.4
  orange-view-5      11,9

prop Rainbow rainbow-spot at=shards-rainbow ground size=1.8
prop LadderVan pickup at=glasshouse-ladder-van pace=2.4 looks=ladder
prop Melon whole-melon at=glasshouse-melon size=1.2 air
prop HerbSoil iso-bed-soil at=Herbs
prop HeldGarlic seven-garlic at=garlic-held-garlic size=1.7 air
prop Garlic1 seven-garlic at=garlic-1 size=1.3 air
prop Garlic2 seven-garlic at=garlic-2 size=1.3 air
prop Garlic3 seven-garlic at=garlic-3 size=1.3 air
prop Garlic4 seven-garlic at=garlic-4 size=1.3 air
prop Sack flour-sack at=watch-sack size=1.7 air

task 10030 "نُه از بیست" "Nine out of Twenty" start icon=iso-greenhouse-ruined
  dark "هفت روز مانده به نوروز" "Seven days to Nowruz" sudden time=2.2
    cut Wheat close
    show Footprints
    put toranj marks-toranj face=left
    put miss-mahmonir marks-mahmonir face=left
    put niloo marks-niloo face=left
  set Wheat stage-3
    puff glitter Wheat after=.4
    sound PLANTS_RUSTLING after=.4
    wait 1.4
  camera marks-view close time=1.8
    hide Mist.5 after=.5
    hide Footprints after=1.4
    wait 2.4
  niloo "شرح عکس: «دخترعمه و خرابه.»" "Caption: “Cousin with Ruin.”" to=toranj
  act miss-mahmonir work time=2
  miss-mahmonir "گلخانه: نُه از بیست." "Greenhouse: nine out of twenty." to=niloo side=left
  niloo "یه بار دیگه، ولی طبیعی‌تر!" "Again, but more natural!"
  act miss-mahmonir work time=1
    act niloo work time=1
  miss-mahmonir "…هشت از بیست." "…Eight out of twenty." hears=surprised side=left
  toranj happy "درستش می‌کنیم! فقط یه کار کوچیکه!" "We'll mend it! Just one small job!" to=miss-mahmonir
  miss-mahmonir happy "هشت و نیم. برای روحیه." "Eight and a half. For spirit."

task 10031 "خرده‌شیشه" "Broken Glass" stars=1 after=10030 icon=glass-heap
  camera shards-view close time=1
    put toranj shards-toranj face=right
    put agha-joon shards-agha face=left
    put cat shards-rainbow face=left
  act toranj work time=2
    act agha-joon work time=2 after=.15
    sound SWEEPING
    puff glass-chips Glass.1 after=.5
    puff glass-chips Glass.1 after=1.3
  toranj "سبزها این‌ور، آبی‌ها اون‌ور…" "Greens over here, blues over there…" to=agha-joon
  agha-joon "از قدیم گفتن: شیشه که شکست…" "As the saying goes: when glass breaks…"
  toranj happy "…چای رو تو یکی دیگه بریز!" "…pour the tea into another one!" hears=surprised
  agha-joon happy "آفرین! داری پیر می‌شی!" "Bravo! You sound like me already!"
  act toranj work time=2
    act agha-joon work time=2 after=.15
    sound SWEEPING
    puff glass-breaks Glass.1 after=.4
    hide Glass.1 after=.6
    puff glass-breaks Glass.2 after=1.2
    hide Glass.2 after=1.4
  set Area.5 restored
    puff restored Glass.1
    sound DESIRE
    wait 1.8
  show Rainbow
    puff glitter shards-rainbow
    act cat happy time=1.6
    camera shards-view-2 insert time=1
  toranj surprised "رنگین‌کمون افتاد روی $Cat!" "A rainbow has landed on $Cat!"
  act cat sleep time=1.4 then=sleep
  agha-joon happy "هفت رنگ، هر هفت تا خوابالو." "Seven colours, all of them sleepy."
  hide Rainbow

task 10032 "گلخانه" "The Greenhouse" stars=3 after=10031 icon=Greenhouse
  camera glasshouse-view near time=1
    set LadderVan ladder
    put LadderVan glasshouse-ladder-van face=right
    put toranj glasshouse-toranj face=right
    put uncle-pinwheel glasshouse-uncle face=right
    put miss-mahmonir glasshouse-mahmonir face=left
    put nana-golab glasshouse-nana face=right
  uncle-pinwheel happy "نردبون کوتاهه؟ بذارش رو وانت!" "Ladder too short? Put it on the pickup!" to=toranj
  put uncle-pinwheel glasshouse-uncle-2 face=left through
    act uncle-pinwheel work time=2
    sound BUILDING
    puff glass-chips glasshouse-chips after=.8
  bubble LadderVan "هندونه! هندونهٔ شیرین!" "Melons! Sweet melons!"
    act LadderVan talk time=2
    act uncle-pinwheel surprised after=.5
  walk LadderVan glasshouse-ladder-van-2
    walk uncle-pinwheel glasshouse-uncle-3 face=left as=surprised through
    sound OLD_CAR_START
    act toranj surprised after=.3
    act nana-golab surprised after=.45
  turn LadderVan face=left
  bubble uncle-pinwheel "الان نههههه!" "Not nooooow!"
    walk LadderVan glasshouse-ladder-van-3
    walk uncle-pinwheel glasshouse-uncle-4 as=surprised through
  hide LadderVan uncle-pinwheel
    puff dust glasshouse-ladder-van-3
    wait .6
  pick Greenhouse
  act miss-mahmonir work time=2
  miss-mahmonir "چهارده. شش نمره برای هندوانه کم شد." "Fourteen. Six marks off for melons." to=toranj
  walk Screw glasshouse-screw from=glasshouse-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle glasshouse-screw
    wait 1
    act nana-golab surprised
  nana-golab happy "کی این پیچ رو انداخته؟ دستش درد نکنه!" "Who dropped this screw? How kind of him!" to=toranj
  walk uncle-pinwheel glasshouse-uncle-5 from=glasshouse-uncle-from face=left
    hide Screw
    show Melon after=1
  uncle-pinwheel happy "برگشتم! …هندونه خریدم." "I'm back! …I bought a melon." to=toranj
  give TomatoCar 1
    hide Melon

task 10033 "درخت نارنج" "The Orange Tree" stars=1 after=10031 icon=tree-orange
  camera orange-view close time=1.2
    hide mr-notatall
    put toranj orange-toranj face=right
    set Taxi tree
    walk Taxi taxi-stand from=lane-end after=.5
    sound OLD_CAR_START
  act Taxi brake
    sound CLOSE_DOOR after=.4
    put mr-notatall orange-driver face=left after=.5
  toranj surprised "چرا درخت جلو نشسته؟" "Why is the tree sitting in front?" to=mr-notatall
  mr-notatall "عقب حالش بد می‌شه. مواظب کمربندش باش!" "It gets carsick in the back. Mind its belt!"
  toranj "چقدر می‌شه؟" "How much is it?"
  mr-notatall "قابلی نداره! …نهال، نصف‌قیمت." "Not at all! …Saplings are half price."
  camera orange-view-2 close time=1
    set Taxi plain
    put toranj orange-toranj-2 face=right after=.5
    put mr-notatall orange-driver-2 face=left after=.5
  act toranj work time=1.6
    sound BIL_ZADAN
    puff earth Orange after=.5
    set Orange restored after=1.4
    puff restored Orange after=1.4
  act toranj happy time=1.8
    act mr-notatall happy time=1.8 after=.15
    sound BIRD_CHIRPING
  camera orange-view close time=1
    put toranj orange-toranj face=right after=.5
    put mr-notatall orange-driver face=left after=.5
    act Taxi sad time=1.6 then=sad
  mr-notatall "حالا از تاکسی تعریف کن، وگرنه راه نمی‌ره." "Now praise my taxi, or she won't start."
  toranj happy "چه بوقِ باوقاری!" "What a dignified horn!"
  act Taxi happy time=1.4
    sound NEW_CAR_START
    act mr-notatall surprised after=.3
  mr-notatall surprised "زیادی تعریف کردی! دیگه واینمیسته!" "You overdid it! Now she won't stop!" hears=surprised
  hide toranj mr-notatall
    sound CLOSE_DOOR
    puff dust taxi-stand
    walk Taxi orange-taxi follow
  map lakeside opens
    put Taxi taxi-stand
    put toranj orange-toranj face=right
    put mr-notatall orange-driver face=left
    cut orange-view-3 5.2
    wait 2.2
  camera orange-view-4 near time=1.6
    walk toranj orange-toranj-3 from=orange-toranj-from face=right through
    walk mr-notatall orange-driver-3 from=orange-driver-from face=left
    sound WATERWAY
  toranj surprised "چهل تا سطل دایی از این‌جا اومده؟" "Is this where Uncle's forty buckets came from?"
  mr-notatall happy "چهل و یکی. یکیش کرایه بود." "Forty-one. One was the fare."
  camera orange-view-5 5.2 time=2
    act toranj happy time=2
    act mr-notatall happy time=2 after=.15
    sound BIRD_CHIRPING

task 10034 "باغچهٔ بهاری" "Spring Beds" stars=1 after=10032 icon=Beds
  camera beds-view close time=1
    put toranj beds-toranj face=right
    put miss-mahmonir beds-mahmonir face=left
    put niloo beds-niloo face=right
    hide cat
  pick Beds
  act toranj happy time=1.6
    act miss-mahmonir happy time=1.6 after=.15
    sound BIRD_CHIRPING
  put harir beds-harir face=right through
    puff petals Beds.2
    sound CAT_MEOW
    put cat beds-cat face=left through after=.7
    puff petals Beds.1 after=.7
    wait 1.6
  miss-mahmonir surprised "حریر! باغچه جای خواب نیست!" "Harir! A flower bed is not a bed!" to=toranj
  toranj happy "$Cat اون یکی رو برداشته!" "$Cat has taken the other one!"
  miss-mahmonir "گربه؟ حریر گربه نمی‌بیند." "What cat? Harir does not see cats."
  camera beds-view-2 insert time=.8
    turn cat face=right
    act harir snub
  turn cat face=left
    act niloo work time=1.2
  niloo "شرح عکس: «اصلاً نگاه نکردن.»" "Caption: “Definitely not looking.”" to=toranj

task 10035 "سیر سرخود" "Runaway Garlic" stars=2 halves after=10032 icon=seven-garlic
  half
    camera garlic-view close time=1
      put toranj garlic-toranj face=right
      put hazelnut garlic-hazelnut face=right
      put nana-golab garlic-nana face=left
    hazelnut "این علف‌ها بوی شام می‌دن! چرا؟" "These weeds smell of dinner! Why?" to=nana-golab
    nana-golab "اول بکَنیم، بعد بپرسیم؟" "Shall we weed first and wonder later?" side=left
    act toranj work time=2.2
      act hazelnut work time=2.2 after=.15
      sound PLANTS_RUSTLING
      puff grass-cut Herbs after=.4
      puff leaves Herbs after=1
      puff dust Herbs after=1.5
      hide Herbs after=1.7
      show HerbSoil after=1.7
    puff earth Herbs
      act toranj surprised
      sound BIL_ZADAN
    toranj surprised "یه چیزی این زیر خوابیده!" "Something's asleep down here!" to=hazelnut
    hazelnut happy "شام!" "Dinner!"
  half
    camera garlic-view close time=1
      put toranj garlic-toranj face=right
      put hazelnut garlic-hazelnut face=right
      put nana-golab garlic-nana face=left
    act toranj work time=1.8
      act hazelnut work time=1.8 after=.15
      sound BIL_ZADAN
      puff earth Herbs after=.5
      hide HerbSoil after=1.4
      set Herbs restored after=1.4
      puff restored Herbs after=1.4
    # It comes up wherever it likes, at last on Hazelnut.
    sound PING_PONG_BALL_HIT
      show Garlic1
      puff earth garlic-1
      show Garlic2 after=.5
      puff earth garlic-2 after=.5
      show Garlic3 after=1
      puff earth garlic-3 after=1
      show Garlic4 after=1.6
      puff puff garlic-4 after=1.6
      act toranj surprised after=.4
      act nana-golab happy time=1.6 after=.6
      act hazelnut surprised after=1.7
      wait 2.6
    toranj surprised "سیر! یه عالمه! کی کاشته؟" "Garlic! Heaps of it! Who planted it?" to=nana-golab
    nana-golab "هیچ‌کی. سی ساله خودش درمیاد." "Nobody. It's sown itself for thirty years."
    nana-golab happy "می‌دونستم لازم می‌شه!" "I knew it'd come in handy!"
    toranj "تو که نکاشته بودیش!" "But you never planted it!"
    act nana-golab idle time=.6
    nana-golab happy "خب، اونم می‌دونستم!" "Well, I knew that, too!"
    show HeldGarlic
      hide Garlic1 Garlic2 Garlic3 Garlic4
      puff stars garlic-held-garlic
      sound DESIRE
      act toranj victory time=1.8
    toranj happy "سه تا سین! چهار تا مونده." "Garlic is seer: three S-things! Four to go."
    hide HeldGarlic
      show Seven.garlic

task 10036 "نگهبان شب" "The Night Watch" stars=1 finish icon=flour-sack
  camera watch-view close time=1
    show Dusk
    put toranj watch-toranj face=right
    put hazelnut watch-hazelnut face=left
    put niloo watch-niloo face=left
  toranj happy "امشب می‌فهمیم کی به گندم آب می‌ده!" "Tonight we'll see who waters the wheat!" to=hazelnut
  hazelnut "من تا صبح بیدارم! تا صبح… تا…" "I'll stay up all night! All night… all…"
  act hazelnut sad time=1.6 then=sad
    act toranj sad time=1.2 then=sad after=.4
  niloo "ساعت نُه. نگهبان‌ها: خواب." "Nine o'clock. Guards: asleep." to=hazelnut side=left
  dark "ساعت نُه و یک دقیقه" "One minute past nine" time=.8
    hide Dusk
    show Night
    act niloo sad time=.1 then=sad
  bubble hazelnut "خُر… پُف…" "Zzz… goal… zzz…"
  picture close-boots
    sound WATERING hush after=.6
    wait 3.2
  picture off
    hide Night
    show Sack
    put miss-mahmonir watch-mahmonir face=left
    put agha-joon watch-agha face=right
    sound BIRD_CHIRPING
    wait 1
  act toranj surprised
    act hazelnut surprised after=.15
    act niloo surprised after=.3
  toranj surprised "کی روی ما پتو انداخته؟" "Who tucked us in?" to=miss-mahmonir
  miss-mahmonir happy "گوشه‌ها مرتب. هجده از بیست." "Neat corners. Eighteen out of twenty."
  puff puff watch-puff
    act toranj work time=1.2
    sound PLANTS_RUSTLING
  toranj surprised "پتو نیست که… گونیِ آرده!" "It isn't a blanket… it's a flour sack!" to=agha-joon
  act agha-joon surprised
  agha-joon happy "آرد؟ …کی چای می‌خوره؟" "Flour? …Who's for tea?"
  dark stays time=.2
    hide Sack
