# Between the scenes. One stroll follows the other at once, so each begins with a rest; the rests are long and all different,
# so that there is seldom more than one bubble in view. A visit to the map is short: who walks sets off early and speaks later,
# and the family has its say first. Homes keep clear of the places where scenes play.

marks
  agha-home       -7.3,-.65
  agha-round      -7.9,-1.6
  nana-home       -.55,-4.6
  nana-round      -.55,-6.2
  cat-home        3.7,-.6
  cat-round       5.6,-.6
  hazelnut-home   -.65,12.8
  hazelnut-round  -.65,10.8
  uncle-home      -7,14.9
  uncle-round     -5.8,15.6
  teaglass-home   .65,11
  teaglass-round  .65,12.6
  driver-home     15.6,-6.6
  driver-round    15.2,-8
  mahmonir-home   12,-7.6
  mahmonir-round  11.2,-6.3
  niloo-home      7.4,14.9
  niloo-round     5.6,14.9
  harir-home      12.9,-6.2
  harir-round     13.1,-7.6
  ruler-home      -6.6,11.2
  ruler-round     -6.6,12.6
  baker-home      19.6,-2.7
  baker-round     20.8,-2.7
  dog-home        26,-5.6
  dog-round       26,-6.8
  firuz-home      26.4,11.6
  firuz-round     26.4,10.2
  stamp-home      -3.6,15.2
  stamp-round     -1.6,15.2
  drizzle-home    10.4,16.2
  drizzle-round   9.4,17
  mum-home        -2.2,-4.2
  mum-round       -1.2,-3.4

stroll toranj after=10000
  wait 5
  bubble toranj "از کجا شروع کنیم؟" "Where shall we start?"
  wait 13
stroll toranj after=10000
  wait 9
  bubble toranj "فقط یه کار کوچیک دیگه…" "Just one more small job…"
  wait 22
stroll toranj after=10010
  wait 47
  bubble toranj "می‌شنوی؟ باغ داره بیدار می‌شه." "Hear that? The garden's waking up."

stroll agha-joon after=10000
  wait 13
  bubble agha-joon "کسی چای نمی‌خواد؟" "Tea, anybody?"
  wait 13
stroll agha-joon after=10010
  wait 3
  walk agha-joon agha-round
  wait 23
  bubble agha-joon "از قدیم گفتن: اول چای، بعد باز هم چای." "As the saying goes: tea first, then tea."
  wait 4
  walk agha-joon agha-home
stroll agha-joon after=10010
  wait 80
  bubble agha-joon "این برگ‌ها شب‌ها برمی‌گردن." "These leaves come back at night."

stroll nana-golab after=10010
  wait 17
  bubble nana-golab "ناهار خوردی؟" "Have you had your lunch?"
  wait 16
stroll nana-golab after=10010
  wait 7
  walk nana-golab nana-round
  wait 25
  bubble nana-golab "این نخ رو کی انداخته؟ لازم می‌شه!" "Who dropped this string? It'll come in handy!"
  wait 4
  walk nana-golab nana-home
stroll nana-golab after=10010
  wait 58
  bubble nana-golab "کفش‌هات رو پاک کردی؟" "Did you wipe your shoes?"

stroll cat after=10010
  wait 8
  bubble cat "میو." "Meow."
  wait 32
stroll cat after=10010
  wait 12
  walk cat cat-round
  wait 27
  bubble cat "هاپچی!" "Achoo!"
  wait 4
  walk cat cat-home
stroll cat after=10010
  wait 65
  bubble cat "خُررر…" "Purrr…"

stroll hazelnut after=10011
  wait 59
  bubble hazelnut "چرا آسمون نمی‌افته؟" "Why doesn't the sky fall down?"
stroll hazelnut after=10011
  wait 6
  walk hazelnut hazelnut-round
  wait 23
  bubble hazelnut "فندق می‌ره… می‌ره… گُل!" "Hazelnut runs… he shoots… goal!"
  wait 4
  walk hazelnut hazelnut-home
stroll hazelnut after=10011
  wait 84
  bubble hazelnut "کسی توپم رو ندیده؟" "Has anybody seen my ball?"

stroll uncle-pinwheel after=10013
  wait 66
  bubble uncle-pinwheel "سه، دو، یک… یادم رفت." "Three, two, one… I forget."
stroll uncle-pinwheel after=10013
  wait 11
  walk uncle-pinwheel uncle-round
  wait 25
  bubble uncle-pinwheel "یه قوری چرخ‌دار! چرا که نه؟" "A teapot on wheels! Why not?"
  wait 4
  walk uncle-pinwheel uncle-home
stroll uncle-pinwheel after=10013
  wait 91
  bubble uncle-pinwheel "این صدا از من بود؟" "Was that rattle me?"

stroll mrs-teaglass after=10020
  wait 44
  bubble mrs-teaglass "هنوز دم نکشیده!" "Not brewed yet!"
stroll mrs-teaglass after=10020
  wait 5
  walk mrs-teaglass teaglass-round
  wait 38
  bubble mrs-teaglass "چایِ خوب عجله نداره." "Good tea is never in a hurry."
  wait 4
  walk mrs-teaglass teaglass-home
stroll mrs-teaglass after=10020
  wait 98
  bubble mrs-teaglass "کم‌رنگ یا پررنگ؟ فردا بگو." "Weak or strong? Tell me tomorrow."

stroll mr-notatall after=10024
  wait 51
  bubble mr-notatall "قابلی نداره! …فعلاً." "Not at all! …For now."
stroll mr-notatall after=10024
  wait 10
  walk mr-notatall driver-round
  wait 40
  bubble mr-notatall "آفرین، دخترِ نارنجیِ خودم!" "Who's my clever orange girl?"
  wait 4
  walk mr-notatall driver-home
stroll mr-notatall after=10033
  wait 76
  bubble mr-notatall "دریاچه، یه نفر! حرکت!" "One more for the lake!"

stroll miss-mahmonir after=10030
  wait 58
  bubble miss-mahmonir "هوای امروز: هفده." "Today's weather: seventeen."
stroll miss-mahmonir after=10030
  wait 4
  walk miss-mahmonir mahmonir-round
  wait 24
  bubble miss-mahmonir "گنجشک‌ها! یکی‌یکی." "Sparrows! One at a time."
  wait 4
  walk miss-mahmonir mahmonir-home
stroll miss-mahmonir after=10030
  wait 83
  bubble miss-mahmonir "آن ابر کج است." "That cloud is crooked."

stroll niloo after=10030
  wait 65
  bubble niloo "شرح عکس: «هیچ خبری نیست.»" "Caption: “Nothing happens.”"
stroll niloo after=10030
  wait 9
  walk niloo niloo-round
  wait 26
  bubble niloo "پروانه! یه بار دیگه، طبیعی‌تر." "Butterfly! Again, but more natural."
  wait 4
  walk niloo niloo-home
stroll niloo after=10030
  wait 90
  bubble niloo "شارژ: سه درصد. هیجان: زیاد." "Battery: three per cent. Suspense: high."

stroll harir after=10034
  wait 43
  bubble harir "…" "…"
stroll harir after=10034
  wait 3
  walk harir harir-round
  wait 39
  bubble harir "میو؟ هه." "Meow? Hmph."
  wait 4
  walk harir harir-home
stroll harir after=10034
  wait 97
  bubble harir "خُررر. اتفاقی بود." "Purr. By accident."

stroll mr-ruler after=10040
  wait 50
  bubble mr-ruler "نسیم: ۱٫۲۵ متر در ثانیه." "Breeze: 1.25 metres a second."
stroll mr-ruler after=10040
  wait 8
  walk mr-ruler ruler-round
  wait 41
  bubble mr-ruler "دو قدم: ۱٫۴۰ متر. مثل دیروز." "Two steps: 1.40 metres. As yesterday."
  wait 4
  walk mr-ruler ruler-home
stroll mr-ruler after=10040
  wait 75
  bubble mr-ruler "حالم ۹۸٫۵۰ درصد خوبه." "I am 98.50 per cent well."

stroll baker-crisp after=10050
  wait 57
  bubble baker-crisp "تا ناهار سی تا نون مونده." "Thirty loaves until lunch."
stroll baker-crisp after=10050
  wait 3
  walk baker-crisp baker-round
  wait 25
  bubble baker-crisp "خمیر خوابه. یواش حرف بزنین." "The dough is asleep. Softly, please."
  wait 4
  walk baker-crisp baker-home
stroll baker-crisp after=10050
  wait 82
  bubble baker-crisp "کنجدی یا ساده؟" "Sesame or plain?"

stroll barbari after=10050
  wait 64
  bubble barbari "هاپ!" "Woof!"
stroll barbari after=10050
  wait 7
  walk barbari dog-round
  wait 27
  bubble barbari "هاپ… (دمش هنوز خبر نداره.)" "Woof… (His tail hasn't heard yet.)"
  wait 4
  walk barbari dog-home
stroll barbari after=10050
  wait 89
  bubble barbari "هاااااااپ." "Woooooooof."

stroll firuz after=10060
  wait 42
  bubble firuz "گِل. خوبه." "Clay. Good."
stroll firuz after=10060
  wait 12
  walk firuz firuz-round
  wait 29
  bubble firuz "کم حرف بزن." "Talk less."
  wait 4
  walk firuz firuz-home
stroll firuz after=10060
  wait 96
  bubble firuz "امروز: کاسه." "Today: bowls."

stroll mr-stamp after=10070
  wait 49
  bubble mr-stamp "ببخشید، دیر شد!" "Sorry I'm late!"
stroll mr-stamp after=10070
  wait 6
  walk mr-stamp stamp-round
  wait 42
  bubble mr-stamp "این نامه مال کیه؟ …خودم!" "Who is this letter for? …Me!"
  wait 4
  walk mr-stamp stamp-home
stroll mr-stamp after=10070
  wait 74
  bubble mr-stamp "ببخشید که گفتم ببخشید." "Sorry for saying sorry."

stroll uncle-drizzle after=10082
  wait 56
  bubble uncle-drizzle "نم‌نم، همه‌چی سبز می‌شه." "Drop by drop, it all turns green."
stroll uncle-drizzle after=10082
  wait 11
  walk uncle-drizzle drizzle-round
  wait 15
  bubble uncle-drizzle "این ردپاها مال کیه؟ …آهان." "Whose are these footprints? …Ah."
  wait 4
  walk uncle-drizzle drizzle-home
stroll uncle-drizzle after=10082
  wait 81
  bubble uncle-drizzle "چای دوم مال منه." "The second tea is mine."

stroll mum after=10093
  wait 63
  bubble mum "غذا خوردی؟" "Have you eaten?"
stroll mum after=10093
  wait 5
  walk mum mum-round
  wait 28
  bubble mum "ایستگاه بعد: سفره!" "Next stop: the table!"
  wait 4
  walk mum mum-home
stroll mum after=10093
  wait 88
  bubble mum "یه لقمهٔ دیگه، تا قطار نرفته." "One more bite before the train goes."
